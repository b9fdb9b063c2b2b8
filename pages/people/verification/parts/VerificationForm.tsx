import { type SubmitEvent, useEffect, useState } from 'react';
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { verificationCopy } from '../verificationCopy.ts';
import {
  readOfficialLinks,
  type VerificationCategory,
  type VerificationRequest,
  type VerificationTarget,
  verificationCategories,
} from '../verificationRequest.ts';
import { verificationService } from '../verificationService.ts';

const shortestReason = 20;

interface VerificationFormProps {
  target: VerificationTarget;
  onSent(request: VerificationRequest): void;
  /** Nobody knows whether it has arrived. */
  onUncertain(): void;
  /** Hears whether words would be lost if the person left now. Always the same function. */
  onUnsaved(isUnsaved: boolean): void;
}

export function VerificationForm({ target, onSent, onUncertain, onUnsaved }: VerificationFormProps) {
  const locale = useLocale();
  const copy = verificationCopy(locale);
  const categories: readonly VerificationCategory[] = verificationCategories[target.kind];
  const [category, setCategory] = useState(categories[0]!);
  const [reason, setReason] = useState('');
  const [links, setLinks] = useState('');
  const [supportingText, setSupportingText] = useState('');
  const [isBusy, setBusy] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  const officialLinks = readOfficialLinks(links);
  const isComplete = reason.trim().length >= shortestReason && officialLinks !== undefined;
  const isWritten = (reason + links + supportingText).trim() !== '';
  useEffect(() => {
    onUnsaved(isWritten);
    return () => onUnsaved(false);
  }, [isWritten, onUnsaved]);

  async function send(event: SubmitEvent) {
    event.preventDefault();
    if (isBusy || !officialLinks || !isComplete) return;
    setBusy(true);
    setFailed(false);
    const application = { category, reason: reason.trim(), officialLinks, supportingText: supportingText.trim() };
    const answer = await verificationService.apply(target, application);
    setBusy(false);
    if (answer.ok) onSent(answer.data);
    else setFailed(true);
  }
  /** The list then says whether it has arrived; if not, what was typed can be sent again. */
  function lookAgain() {
    setFailed(false);
    onUncertain();
  }
  const nameOf = (id: VerificationCategory) => copy[id === 'community' ? 'communityCategory' : id];
  return (
    <form onSubmit={event => void send(event)} inert={isBusy}>
      <Field label={copy.category}>
        <Select
          options={categories.map(value => ({ value, label: nameOf(value) }))}
          value={category}
          onChange={setCategory}
        />
      </Field>
      <Field label={copy.reason} hint={`${copy.hint} · ${writeUsed(reason.length, 1000, locale)}`} required>
        <TextArea rows={4} maxLength={1000} value={reason} onChange={setReason} />
      </Field>
      <Field label={copy.links} hint={copy.linkHint} invalid={!officialLinks}>
        <TextArea rows={2} maxLength={2500} spellCheck={false} value={links} onChange={setLinks} />
      </Field>
      <Field label={copy.support}>
        <TextArea rows={3} maxLength={2000} value={supportingText} onChange={setSupportingText} />
      </Field>
      {hasFailed && (
        <Notice tone="danger" icon="warning" action={{ label: copy.retry, onSelect: lookAgain }}>
          {copy.failed}
        </Notice>
      )}
      <Button type="submit" kind="primary" busy={isBusy} disabled={!isComplete}>
        {isBusy ? copy.submitting : copy.submit}
      </Button>
    </form>
  );
}
