import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { useFresh } from '../../contract/useFresh.ts';
import type { DiscussionEntry } from '../entry.ts';
import { longestDetails, longestReason, toReportWords } from '../entryReport.ts';
import { type EntryReport, entryReportService } from './entryReportService.ts';
import './ReportEntryDialog.css';

/** Tells the platform’s people what is wrong with what somebody has written below a product. */
export function ReportEntryDialog({ entry, onClose }: DialogProps & { entry: DiscussionEntry }) {
  const { t } = useTranslation('discussion');
  const { t: tCommon } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const context = useFresh(entry.id, () => entryReportService.getContext(entry));
  const [reason, setReason] = useState('');
  const [details, setDetails] = useState('');
  /** Sent without an answer: until that is clear, it can only be sent again as it was. */
  const [sent, setSent] = useState<EntryReport>();
  const words = toReportWords(reason, details);
  const known = context.state === 'there' ? context.data.data : undefined;

  async function submit() {
    if (!known || !words) return undefined;
    const { target, contextDigest } = known;
    const report = sent ?? { target, contextDigest, ...words, requestId: crypto.randomUUID() };
    const answer = await entryReportService.submit(report);
    const isUnclear = !answer.ok && ['NETWORK', 'INVALID_RESPONSE'].includes(answer.error.code);
    setSent(isUnclear ? report : undefined);
    if (!answer.ok && !isUnclear) context.reload();
    return answer;
  }
  return (
    <FormDialog
      className="business-entry-report"
      title={t('report.title')}
      description={t('report.intro')}
      verb={sent ? t('report.retry') : tCommunity('reportForm.submit')}
      busyVerb={tCommunity('reportForm.submitting')}
      topic="reportRefusal"
      isComplete={known !== undefined && words !== undefined}
      onSubmit={submit}
      onDone={() => {
        pushToast(t('report.received'), 'success');
        onClose();
      }}
      onClose={onClose}
    >
      <WhenLoaded loaded={context} topic="reportRefusal" skeleton={<Skeleton shape="row" rows={1} />}>
        {({ data: { evidence } }) => <blockquote>{evidence.text}</blockquote>}
      </WhenLoaded>
      <Field label={t('report.reason')} required>
        <TextInput value={reason} onChange={setReason} maxLength={longestReason} readOnly={sent !== undefined} />
      </Field>
      <Field label={`${t('report.details')} (${tCommon('onboarding.optional')})`}>
        <TextArea
          rows={4}
          value={details}
          onChange={setDetails}
          maxLength={longestDetails}
          readOnly={sent !== undefined}
        />
      </Field>
    </FormDialog>
  );
}
