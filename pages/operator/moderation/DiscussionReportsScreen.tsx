import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { CaseDesk } from '../reports/CaseDesk.tsx';
import { productReportsReadService, type ReadEntry } from '../reports/productReportsReadService.ts';
import { ReadingCasePane } from '../reports/ReadingCasePane.tsx';
import { ReportedVersion } from './ReportedVersion.tsx';

/** Questions and comments that people have reported, to look up. Decisions have a desk of their own. */
export function DiscussionReportsScreen() {
  const { t } = useTranslation('reportDesks');
  return (
    <CaseDesk
      decidedAt="discussionModeration/businessProductDiscussionModeration"
      desk="discussionReports"
      subject={{
        label: t('text.reported'),
        render: ({ target }) =>
          [t(`readKind.${target.entryKind}`), t('text.version', { version: target.entryVersion })].join(' · '),
      }}
      productOf={({ target }) => target.productId}
      list={productReportsReadService.listEntries}
      renderPane={(reported, pane) => (
        <ReadingCasePane
          key={reported.reportId}
          {...pane}
          desk="discussionReports"
          title={t(`readKind.${reported.target.entryKind}`)}
          reported={reported}
          productId={reported.target.productId}
          read={pages => productReportsReadService.openEntry(reported, pages)}
        >
          {seen => <ReadText seen={seen} />}
        </ReadingCasePane>
      )}
    />
  );
}

/** What somebody had written when it was reported, with all by which it can be found elsewhere. */
function ReadText({ seen }: { seen: ReadEntry }) {
  const { t, locale } = useTranslation('reportDesks');
  const { evidence, currentEntry } = seen;
  const { entryId, entryVersion, originalReference } = seen.case.target;
  const { text, textHash, actingAs, rootId, parentId, parentVersion, versionCreatedAt } = evidence;
  const { revisionId, variantId, countryCode } = originalReference;
  const parent = [parentId, parentVersion && t('text.version', { version: parentVersion })].filter(Boolean);
  const written = (label: string, value: string | null) => ({ label, value: <bdi>{value ?? t('notSpecified')}</bdi> });
  return (
    <>
      <section className="operator-reported-text">
        <h3>{t('text.captured')}</h3>
        <ReportedVersion text={text} version={entryVersion} writtenAt={versionCreatedAt} />
        <KeyValue
          rows={[
            written(t('field.entry'), entryId),
            written(t('field.capturedVersion'), entryVersion),
            ...(textHash ? [written(t('field.textDigest'), textHash)] : []),
            written(t('field.postedAs'), t(`postedAs.${actingAs}`)),
            ...(rootId ? [written(t('field.rootEntry'), rootId)] : []),
            ...(parentId ? [written(t('field.parentEntry'), parent.join(' · '))] : []),
            written(t('field.originalProduct'), revisionId),
            written(t('field.variantOf'), variantId),
            written(t('field.country'), countryCode),
          ]}
        />
      </section>
      <section>
        <h3>{t('text.state')}</h3>
        <p>
          {t(`entryState.${currentEntry.state}`)} · {joinLabel(t('field.currentVersion'), currentEntry.version, locale)}
        </p>
        <small>{t('text.preserved')}</small>
      </section>
    </>
  );
}
