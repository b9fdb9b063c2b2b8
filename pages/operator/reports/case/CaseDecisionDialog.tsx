import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import type { CaseDecision } from '../caseRecords.ts';
import { longestReason, normalizeModerationReason } from '../decisionReason.ts';

interface CaseDecisionDialogProps {
  decision: CaseDecision;
  /** What it is about. */
  subject: string;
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
  const { decision, subject, hint, reason, onChange, onRecord, onDone, onClose } = props;
  const { t } = useTranslation('reportDesks');
  return (
    <FormDialog
      size="s"
      title={t(`verb.${decision}`)}
      verb={t('decide.confirm')}
      kind={decision === 'hide' ? 'danger' : 'primary'}
      topic="caseRefusal"
      isComplete={normalizeModerationReason(reason) !== undefined}
      onSubmit={onRecord}
      onDone={onDone}
      onClose={onClose}
    >
      <blockquote className="operator-case-quote" dir="auto">
        {subject}
      </blockquote>
      <Field label={t('decide.reason')} hint={hint} required>
        <TextArea rows={4} maxLength={longestReason} value={reason} onChange={onChange} />
      </Field>
    </FormDialog>
  );
}
