import { type ReactNode, useState } from 'react';
import type { Fresh } from '#business/contract/businessCalls.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button, type ButtonProps } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { Sending } from '../center/sending.ts';
import { UnclearDecision } from '../center/UnclearDecision.tsx';
import { useDialogRecorder, useUnclearDecision } from '../center/unclearDecisions.ts';
import { useReason } from '../deciding/operatorReasons.ts';
import type { CasePaneWays } from './CaseDesk.tsx';
import { CasePane, type CaseWords } from './CasePane.tsx';
import { CaseDecisionDialog } from './case/CaseDecisionDialog.tsx';
import { type DecidingDesk, refusalTopics } from './caseDesks.ts';
import type { CaseDecision, DecidedStatus, OpenCase, ReportedCase } from './caseRecords.ts';
import { useOpenCase } from './useOpenCase.ts';
import { useShownProduct } from './useShownProduct.ts';

interface DecidingCasePaneProps<Seen extends OpenCase> extends CaseWords, CasePaneWays {
  desk: DecidingDesk;
  /** As the list knows it. */
  reported: ReportedCase;
  read: (pages: number) => Promise<ServiceResult<Fresh<Seen>>>;
  /** What an operator reads once more before they decide. */
  subjectOf: (seen: Seen) => string;
  /** How that stands now. */
  stateOf?: (seen: Seen) => string;
  decide: (seen: Seen, decision: CaseDecision, reason: string, requestId: string) => Sending;
  /** What a decision leaves as it is, where somebody could think otherwise. */
  hintAt: (seen: Seen, decision: CaseDecision) => string;
  /** The same for all that can be made of the case. */
  footHint?: string;
  /** What was reported, as far as it can be shown here. */
  children?: (seen: Seen, choose: ((decision: CaseDecision) => void) | undefined) => ReactNode;
}

const kinds: Partial<Record<CaseDecision, ButtonProps['kind']>> = { resolved: 'primary', dismissed: 'quiet' };
const order: readonly DecidedStatus[] = ['dismissed', 'triaged', 'resolved'];

/** One case, and what an operator makes of it. */
export function DecidingCasePane<Seen extends OpenCase>(props: DecidingCasePaneProps<Seen>) {
  const { reported, read, subjectOf, stateOf, decide, hintAt, footHint, onChanged, children, ...rest } = props;
  const { desk, title } = rest;
  const { reportId } = reported;
  const { t, locale } = useTranslation('reportDesks');
  const describeShown = useShownProduct();
  const open = useOpenCase(reported, read);
  const { loaded, seen } = open;
  const { status, intakeCount } = open.known;
  const { reason, change } = useReason(reportId);
  const unclear = useUnclearDecision(reportId);
  const send = useDialogRecorder();
  const [chosen, setChosen] = useState<{ decision: CaseDecision; seen: Seen }>();

  async function record({ decision, seen }: NonNullable<typeof chosen>): Promise<ServiceResult | undefined> {
    const answer = await send(
      { recordId: reportId, title, verb: t(`verb.${decision}`), topic: refusalTopics[desk] },
      decide(seen, decision, reason.trim(), crypto.randomUUID()),
      () => change(''),
    );
    if (answer?.ok) return answer;
    loaded.reload();
    onChanged();
    if (!answer) setChosen(undefined);
    return answer;
  }
  const choose = (decision: CaseDecision) => seen && setChosen({ decision, seen });
  const allowed = order.filter(one => seen?.allowedCaseStatuses.includes(one));
  const isSettled = seen && !unclear && !allowed.length && !seen.allowedEntryActions?.length;
  const foot = unclear ? (
    <UnclearDecision isInPane decision={unclear} />
  ) : (
    allowed.length > 0 && (
      <>
        {footHint && <small>{footHint}</small>}
        {allowed.map(decision => (
          <Button key={decision} kind={kinds[decision]} onClick={() => choose(decision)}>
            {t(`verb.${decision}`)}
          </Button>
        ))}
      </>
    )
  );
  return (
    <>
      <CasePane
        {...rest}
        open={open}
        status={t(`status.${status}`)}
        reportsTitle={t('field.reports')}
        reportsCount={
          intakeCount === null ? undefined : t('field.totalReports', { count: writeNumber(intakeCount, locale) })
        }
        describeReport={({ details, target }) => ({
          text: details && <bdi>{details}</bdi>,
          detail: target ? describeShown(target) : [],
        })}
        foot={isSettled ? <small>{t(`noDecision.${desk}`)}</small> : foot}
      >
        {children && (seen => children(seen, unclear ? undefined : choose))}
      </CasePane>
      {chosen && (
        <CaseDecisionDialog
          desk={desk}
          decision={chosen.decision}
          subject={subjectOf(chosen.seen)}
          state={stateOf?.(chosen.seen)}
          hint={hintAt(chosen.seen, chosen.decision)}
          reason={reason}
          onChange={change}
          onRecord={() => record(chosen)}
          onDone={() => {
            setChosen(undefined);
            pushToast(t('decide.recorded'), 'success');
            loaded.reload();
            onChanged();
          }}
          onClose={() => setChosen(undefined)}
        />
      )}
    </>
  );
}
