import type { ServiceResult } from '#core/values/serviceResult.ts';
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { type DecidingDesk, refusalTopics } from '../caseDesks.ts';
import type { CaseDecision } from '../caseRecords.ts';
import { longestReason, normalizeModerationReason } from '../decisionReason.ts';

interface CaseDecisionDialogProps {
  desk: DecidingDesk;
  decision: CaseDecision;
  /** What it is about. */
  subject: string;
  /** How that stands now. */
  state: string | undefined;
  /** What the decision leaves as it is, where somebody could think otherwise. */
  hint: string | undefined;
  reason: string;
  onChange: (reason: string) => void;
  onRecord: () => Promise<ServiceResult | undefined>;
  onDone: () => void;
  onClose: () => void;
}

/** Where an operator says why, before a decision is recorded. */
export function CaseDecisionDialog(props: CaseDecisionDialogProps) {
  const { desk, decision, subject, state, hint, reason, onChange, onRecord, onDone, onClose } = props;
  const { t, locale } = useTranslation('reportDesks');
  return (
    <FormDialog
      size="s"
      title={t(`verb.${decision}`)}
      description={desk === 'productReports' ? t('decide.sure') : undefined}
      verb={t('decide.confirm')}
      busyVerb={t(`busy.${desk}`)}
      kind={decision === 'hide' ? 'danger' : 'primary'}
      topic={refusalTopics[desk]}
      isComplete={normalizeModerationReason(reason) !== undefined}
      onSubmit={onRecord}
      onDone={onDone}
      onClose={onClose}
    >
      <blockquote className="operator-case-quote" dir="auto">
        {subject}
      </blockquote>
      {state && <p>{state}</p>}
      {hint && <p>{hint}</p>}
      <Field
        label={t(`reason.${desk}`)}
        hint={`${t('decide.kept')} · ${writeUsed(Array.from(reason).length, longestReason, locale)}`}
        required
      >
        {/* It counts characters as the machine does, of which some that people type take two. */}
        <TextArea
          rows={4}
          maxLength={2 * longestReason}
          value={reason}
          // Nobody sees the signs that come along with some copied texts, and with them nothing could be confirmed.
          onChange={typed => onChange(typed.replaceAll(/[^\P{Cc}\t\n\r]/gu, ''))}
        />
      </Field>
    </FormDialog>
  );
}
