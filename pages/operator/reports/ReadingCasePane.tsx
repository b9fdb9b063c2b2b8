import type { ReactNode } from 'react';
import type { Fresh } from '#business/contract/businessCalls.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { CasePaneWays } from './CaseDesk.tsx';
import { CasePane } from './CasePane.tsx';
import { IntakeFacts } from './case/IntakeFacts.tsx';
import type { ReadingDesk } from './caseDesks.ts';
import type { OpenCase, ReportedCase } from './caseRecords.ts';
import { useOpenCase } from './useOpenCase.ts';

interface ReadingCasePaneProps<Seen extends OpenCase> extends CasePaneWays {
  desk: ReadingDesk;
  title: string;
  /** As the list knows it. */
  reported: ReportedCase;
  productId: string;
  read: (pages: number) => Promise<ServiceResult<Fresh<Seen>>>;
  /** What was reported, as far as it can be shown here. */
  children?: (seen: Seen) => ReactNode;
}

/** One case, for those who look up all that is known of it and decide nothing. */
export function ReadingCasePane<Seen extends OpenCase>({
  reported,
  read,
  onChanged: _,
  ...props
}: ReadingCasePaneProps<Seen>) {
  const { desk } = props;
  const { t, locale } = useTranslation('reportDesks');
  const open = useOpenCase(reported, read);
  const { status, intakeCount } = open.known;
  return (
    <CasePane
      {...props}
      open={open}
      status={t(`readStatus.${status}`)}
      factsTitle={t(`facts.${desk}`)}
      closeLabel={t('close.reading')}
      note={t(`note.${desk}`)}
      unclosed={t('notSpecified')}
      moreFacts={
        intakeCount === null ? [] : [{ label: t('field.intakesReceived'), value: writeNumber(intakeCount, locale) }]
      }
      reportsTitle={joinLabel(t(`intakes.${desk}`), open.seen?.intakes.length ?? 0, locale)}
      describeReport={({ intakeId, details, target }) => ({
        text: (
          <>
            <bdi>{details || t('noDetails')}</bdi>
            <IntakeFacts intakeId={intakeId} target={target} />
          </>
        ),
      })}
    />
  );
}
