import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { CaseDesk } from '../reports/CaseDesk.tsx';
import { CasePane } from '../reports/CasePane.tsx';
import { productReportsReadService, type ReadEntry } from '../reports/productReportsReadService.ts';
import { useShownProduct } from '../reports/useShownProduct.ts';
import { ReportedVersion } from './ReportedVersion.tsx';

/** Questions and comments that people have reported, to look up. Decisions have a desk of their own. */
export function DiscussionReportsScreen() {
  const { t } = useTranslation('reportDesks');
  return (
    <CaseDesk
      decidedAt="discussionModeration/businessProductDiscussionModeration"
      label={t('desk.discussionReports')}
      subject={{ label: t('text.reported'), render: ({ target }) => t(`kind.${target.entryKind}`) }}
      productOf={({ target }) => target.productId}
      list={productReportsReadService.listEntries}
      renderPane={(reported, pane) => (
        <CasePane
          key={reported.reportId}
          {...pane}
          title={t(`kind.${reported.target.entryKind}`)}
          subject={t(`kind.${reported.target.entryKind}`)}
          reported={reported}
          productId={reported.target.productId}
          read={pages => productReportsReadService.openEntry(reported, pages)}
        >
          {seen => <ReadText seen={seen} />}
        </CasePane>
      )}
    />
  );
}

/** What somebody had written when it was reported, with all by which it can be found elsewhere. */
function ReadText({ seen }: { seen: ReadEntry }) {
  const { t } = useTranslation('reportDesks');
  const describeShown = useShownProduct();
  const { evidence, currentEntry } = seen;
  const { entryId, entryVersion, originalReference } = seen.case.target;
  const { parentId, parentVersion, textHash } = evidence;
  const parent = [parentId, parentVersion && t('text.version', { version: parentVersion })].filter(Boolean);
  return (
    <section className="operator-reported-text">
      <ReportedVersion
        text={evidence.text}
        version={entryVersion}
        writtenAt={evidence.versionCreatedAt}
        actingAs={evidence.actingAs}
      />
      <p>
        {t('text.now', { version: currentEntry.version })} {t(`entryState.${currentEntry.state}`)}
      </p>
      <KeyValue
        rows={[
          { label: t('field.entry'), value: <bdi>{entryId}</bdi> },
          ...(parentId ? [{ label: t('field.parentEntry'), value: <bdi>{parent.join(' · ')}</bdi> }] : []),
          { label: t('field.originalProduct'), value: <bdi>{describeShown(originalReference, true).join(' · ')}</bdi> },
          ...(textHash ? [{ label: t('field.textDigest'), value: <bdi>{textHash.slice(0, 12)}</bdi> }] : []),
        ]}
      />
    </section>
  );
}
