import { productText } from '#business/products/productText.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { OutsideLink } from '#shell/links/OutsideLink.tsx';
import { Heard } from '#ui/controls/Heard.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Disclosure } from '#ui/lists/Disclosure.tsx';
import type { OpenRevision } from '../productMediaReviewService.ts';
import { type ComparedRow, compareContent } from './compareContent.ts';
import { describeContent } from './describeContent.ts';
import './SubmittedContentSections.css';

/** All that a business says of its product. What differs from what everybody sees now is open, and marked. */
export function SubmittedContentSections({ written, published }: Pick<OpenRevision, 'written' | 'published'>) {
  const { t, locale } = productText.useTexts();
  const describe = (one: typeof written) => describeContent(one, t, locale);
  const sections = compareContent(describe(written), published && describe(published));
  const { t: tReview } = useTranslation('productReview');
  return (
    <>
      {sections.map(({ title, rows }) => (
        <Disclosure
          key={title}
          className="operator-review-part"
          open={!published || rows.some(({ change }) => change)}
          heading={<h3>{title}</h3>}
        >
          <dl>
            {rows.map(row => (
              <Row key={`${row.id} ${row.change === 'removed'}`} row={row} />
            ))}
          </dl>
        </Disclosure>
      ))}
      {!written.structured && <p className="operator-review-source">{tReview('noStructure')}</p>}
    </>
  );
}

const tones = { new: 'success', changed: 'warning', removed: 'danger' } as const;

function Row({ row: { label, value, link, linkLabel, source, times, change, before } }: { row: ComparedRow }) {
  const { t, locale } = useTranslation('productReview');
  return (
    <div data-change={change}>
      <dt>
        <bdi>{label}</bdi> {change && <Tag tone={tones[change]}>{t(`change.${change}`)}</Tag>}
      </dt>
      {before && (
        <dd>
          <Heard>{t('change.before')}</Heard>
          <del>{before}</del>
        </dd>
      )}
      {value && <dd>{change === 'removed' ? <del>{value}</del> : value}</dd>}
      {link && (
        <dd>
          <OutsideLink href={link}>{linkLabel ? joinLabel(linkLabel, link, locale) : link}</OutsideLink>
        </dd>
      )}
      {times && <dd className="operator-review-source">{times}</dd>}
      {source && <dd className="operator-review-source">{t('source.from', { source })}</dd>}
    </div>
  );
}
