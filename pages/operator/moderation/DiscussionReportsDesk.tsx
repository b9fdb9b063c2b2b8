import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { OperatorDeskProps } from '../center/operatorDesks.ts';
import { CaseDesk } from '../reports/CaseDesk.tsx';
import { CasePane } from '../reports/CasePane.tsx';
import { reportReads } from '../reports/reportReads.ts';
import { ReportedVersion } from './ReportedVersion.tsx';

/** Questions and comments that people have reported, to look up. Decisions have a desk of their own. */
export function DiscussionReportsDesk(desk: OperatorDeskProps) {
  const { t } = useTranslation('reportDesks');
  return (
    <CaseDesk
      isReadOnly
      label={t('desk.discussionReports')}
      subject={{ label: t('text.reported'), render: ({ target }) => t(`kind.${target.entryKind}`) }}
      productOf={({ target }) => target.productId}
      list={reportReads.listEntries}
      checkAccess={desk.checkAccess}
      renderPane={(reported, pane) => (
        <CasePane
          key={reported.reportId}
          {...desk}
          {...pane}
          title={t(`kind.${reported.target.entryKind}`)}
          subject={t(`kind.${reported.target.entryKind}`)}
          reported={reported}
          productId={reported.target.productId}
          read={pages => reportReads.openEntry(reported, pages)}
        >
          {({ evidence, currentEntry }) => (
            <section className="operator-reported-text">
              <ReportedVersion
                text={evidence.text}
                version={reported.target.entryVersion}
                writtenAt={evidence.versionCreatedAt}
                actingAs={evidence.actingAs}
              />
              <p>
                {t('text.now', { version: currentEntry.version })} {t(`entryState.${currentEntry.state}`)}
              </p>
            </section>
          )}
        </CasePane>
      )}
    />
  );
}
