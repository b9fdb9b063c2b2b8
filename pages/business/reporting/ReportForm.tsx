import { type ComponentProps, useState } from 'react';
import { PersonalDataNotice } from '#account/legal/PersonalDataNotice.tsx';
import { isUnclear } from '#core/backend/keepRequestId.ts';
import type { Loaded } from '#core/loading/useLoaded.ts';
import { countCharacters } from '#core/values/countCharacters.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { Fresh } from '../contract/businessCalls.ts';
import { ReportReceived } from './ReportReceived.tsx';
import { longestDetails, longestReason, type Report, type ReportReceipt, toReportWords } from './report.ts';

interface ReportFormProps extends Omit<ComponentProps<typeof FormDialog>, 'verb' | 'busyVerb' | 'onSubmit' | 'onDone'> {
  /** What would be reported, as the backend knows it now. */
  context: Loaded<Fresh<Pick<Report, 'contextDigest'>>>;
  send(report: Report): Promise<ServiceResult<ReportReceipt>>;
}

/** Asks what is wrong with something. The children show what it is about. */
export function ReportForm({ context, send, children, ...dialog }: ReportFormProps) {
  const { t, locale } = useTranslation('keeping');
  const { t: tCommon } = useTranslation('common');
  const [reason, setReason] = useState('');
  const [details, setDetails] = useState('');
  /** Nobody knows whether it has arrived: it can only be sent again as it was, and about the same. */
  const [unclear, setUnclear] = useState<() => Promise<ServiceResult<ReportReceipt>>>();
  const [isSending, setSending] = useState(false);
  const [receipt, setReceipt] = useState<ReportReceipt>();
  const words = toReportWords(reason, details);
  const isFaulty = !words && countCharacters(reason.trim()) > 1;
  const contextDigest = context.state === 'there' ? context.data.data.contextDigest : undefined;
  const count = (text: string, longest: number) => writeUsed(countCharacters(text), longest, locale);

  async function submit() {
    const report = words && contextDigest && { ...words, contextDigest, requestId: crypto.randomUUID() };
    const attempt = unclear ?? (report && (() => send(report)));
    if (!attempt) return undefined;
    setSending(true);
    const answer = await attempt();
    setSending(false);
    // Whatever the backend knows it confirms again: after a refusal nothing was kept, and the text is free.
    setUnclear(isUnclear(answer, unclear !== undefined) ? () => attempt : undefined);
    if (answer.ok) setReceipt(answer.data);
    else context.reload();
    return isUnclear(answer) ? undefined : answer;
  }
  if (receipt) return <ReportReceived title={dialog.title} receipt={receipt} onClose={dialog.onClose} />;
  return (
    <FormDialog
      {...dialog}
      closeLabel={t('report.close')}
      failure={t('report.unverified')}
      verb={t(unclear ? 'report.again' : 'report.send')}
      busyVerb={t('report.sending')}
      isComplete={unclear !== undefined || (words !== undefined && contextDigest !== undefined)}
      onSubmit={submit}
      onDone={() => undefined}
    >
      {children}
      <Field
        label={t('report.reason')}
        hint={`${count(reason, longestReason)} · ${t('report.shortest')}`}
        required
        disabled={unclear !== undefined}
      >
        <TextInput maxLength={2 * longestReason} value={reason} onChange={setReason} />
      </Field>
      <Field
        label={`${t('report.details')} (${tCommon('onboarding.optional')})`}
        hint={count(details, longestDetails)}
        disabled={unclear !== undefined}
      >
        <TextArea rows={4} maxLength={2 * longestDetails} value={details} onChange={setDetails} />
      </Field>
      {isFaulty && (
        <Notice tone="danger" icon="warning">
          {t('report.faulty')}
        </Notice>
      )}
      {unclear && (
        <Notice tone="warning">
          <b>{t('report.unclear')}</b> {t('report.unclearGuidance')}
        </Notice>
      )}
      {isSending && <p role="status">{t('report.leaving')}</p>}
      <PersonalDataNotice context="report" />
    </FormDialog>
  );
}
