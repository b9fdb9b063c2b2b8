import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Disclosure } from '#ui/lists/Disclosure.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { useFresh } from '../contract/useFresh.ts';
import { isOutdated } from '../product/isOutdated.ts';
import type { ProductPieceProps } from '../product/productPlaces.ts';
import { useLatestShown } from '../product/useLatestProduct.ts';
import { productReportService } from './productReportService.ts';
import { ReportForm } from './ReportForm.tsx';
import type { Report } from './report.ts';

/** Tells those who look after the service what is wrong with a product. */
export function ProductReportDialog({ piece, onClose }: DialogProps & { piece: ProductPieceProps }) {
  const { t, locale } = useTranslation('keeping');
  const target = useLatestShown(piece);
  const { productId, revisionId, variantId, countryCode } = target;
  const context = useFresh(`${revisionId} ${variantId}`, async () => {
    const answer = await productReportService.getContext(target);
    if (!answer.ok && isOutdated(answer.error)) piece.onOutdated();
    return answer;
  });
  const send = (report: Report) => productReportService.submit(target, report);
  const country = countryCode && new Intl.DisplayNames(getUiLanguageTag(locale), { type: 'region' }).of(countryCode);
  return (
    <ReportForm
      title={t('report.title')}
      description={t('report.intro')}
      topic="reporting"
      context={context}
      send={send}
      onClose={onClose}
    >
      <section aria-label={t('report.about')}>
        <WhenLoaded
          loaded={context}
          awaited={t('report.checking')}
          skeleton={<Skeleton rows={1} />}
          topic="reporting"
          failure={t('report.unverified')}
          retryLabel={t('report.recheck')}
        >
          {({ data: { productName, variantTitle, revisionNumber } }) => (
            <ListRow
              start={<Icon name="package" />}
              title={productName}
              detail={[variantTitle, t('report.revision', { number: revisionNumber }), country]
                .filter(Boolean)
                .join(' · ')}
            />
          )}
        </WhenLoaded>
        <Disclosure heading={t('report.reference')}>
          <KeyValue
            rows={[
              { label: t('report.reference.product'), value: productId },
              { label: t('report.reference.revision'), value: revisionId },
              { label: t('report.reference.variant'), value: variantId ?? t('report.reference.none') },
              { label: t('report.reference.country'), value: country ?? t('report.reference.none') },
            ]}
          />
        </Disclosure>
      </section>
    </ReportForm>
  );
}
