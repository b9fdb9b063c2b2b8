import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { writeUnit } from '#i18n/languages/writeUnit.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import type { PublishedProduct } from '../publishedProduct.ts';

type Size = PublishedProduct['dimensions'][number];

const sheet = { width: 210, height: 297 };

/** Beside a sheet of paper everybody sees how large something is. */
export function ProductSize({ size }: { size: Size }) {
  const { t, locale } = useTranslation('products');
  const { widthMm: width, heightMm: height } = size;
  const paper = { x: (width ?? 0) + 60, y: 10 };
  return (
    <div className="business-product-size">
      {width && height ? (
        <svg
          viewBox={`0 0 ${width + 290} ${Math.max(height, sheet.height) + 40}`}
          role="img"
          aria-label={t('size.compared')}
        >
          <rect x={20} y={10} width={width} height={height} rx={8} />
          <text x={20 + width / 2} y={10 + height / 2}>{`${width} × ${height} mm`}</text>
          <rect {...paper} {...sheet} rx={4} data-paper />
          <text x={paper.x + sheet.width / 2} y={paper.y + sheet.height / 2}>
            A4
            <tspan
              x={paper.x + sheet.width / 2}
              dy={22}
            >{`${writeNumber(sheet.width, locale)} × ${writeUnit(sheet.height, 'millimeter', locale)}`}</tspan>
          </text>
        </svg>
      ) : (
        <Icon name="ruler" size={96} />
      )}
      <div>
        <KeyValue rows={useSizeRows(size)} />
        {width && height ? <small>{t('size.schematic')}</small> : null}
      </div>
    </div>
  );
}

/** What the business has said about width, height, depth and weight. */
export function useSizeRows(size: Size): { label: string; value: string }[] {
  const { t, locale } = useTranslation('products');
  const write = (value: number | null, unit: string) => (value ? writeUnit(value, unit, locale) : undefined);
  const rows = [
    { label: t('size.width'), value: write(size.widthMm, 'millimeter') },
    { label: t('size.height'), value: write(size.heightMm, 'millimeter') },
    { label: t('size.depth'), value: write(size.depthMm, 'millimeter') },
    { label: t('size.weight'), value: write(size.weightGrams, 'gram') },
  ];
  return rows.flatMap(({ label, value }) => (value ? [{ label, value }] : []));
}
