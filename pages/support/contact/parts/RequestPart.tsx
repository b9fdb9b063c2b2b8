/*
 * Takes a subject and a message for support and keeps them in the shell's `unsentRequest` store,
 * not in the component, so closing the help loses nothing. Submitting trims and checks the words,
 * then hands either `send` or `copy` to the parent's `run`, depending on the connection. Only a
 * successful sending empties the store. After a refusal or a copy the words stay there with their
 * `requestId`, ready to go out again as the same request.
 */
import { type SubmitEvent, useRef, useState } from 'react';
import { PersonalDataNotice } from '#account/legal/PersonalDataNotice.tsx';
import { useHasLeft } from '#core/loading/useHasLeft.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { socialErrorKey, useCoreSocialError } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { SupportSite } from '../../report/SupportSite.tsx';
import { supportDiagnosticsService } from '../../report/supportDiagnosticsService.ts';
import { helpSupportCopy } from '../../texts/helpSupportCopy.ts';
import { emailOperationsService, longest, type SupportRequest } from '../emailOperationsService.ts';
import { unsentRequest } from '../unsentRequest.ts';
import type { ActionPart } from './actionPart.ts';

/** A few words to those who help. Without a connection they can be copied, and stay here to be sent later. */
export function RequestPart({ isOnline, isBusy, isBlocked, run }: ActionPart & { isOnline: boolean }) {
  const { t } = helpSupportCopy.useTexts();
  const explain = useCoreSocialError();
  const shell = useShell();
  const unsent = shell.use(unsentRequest);
  // This is the snapshot of the current render. A `send` started from it keeps it while waiting
  // and can tell afterwards whether the words have changed.
  const written = useStoreValue(unsent);
  const hasLeft = useHasLeft();
  const [fault, setFault] = useState<string>();
  const [isIncomplete, setIncomplete] = useState(false);
  const subject = useRef<HTMLInputElement>(null);
  const message = useRef<HTMLTextAreaElement>(null);
  // Nothing is marked before a first incomplete attempt. After that the current text decides, so a
  // mark goes as soon as something other than spaces is typed, while the notice stays until the
  // next submit.
  const isMissing = (name: 'subject' | 'message') => isIncomplete && !written[name].trim();

  async function copy(request: SupportRequest) {
    const answer = await supportDiagnosticsService.copyReport({
      issueType: 'bug',
      severity: 'major',
      title: request.subject,
      description: request.message,
      includeDiagnostics: true,
      includeLogs: false,
    });
    // Nobody has got it yet, so it stays written.
    if (answer.ok) pushToast(t('contact.copied'));
    else setFault(t('contact.failed'));
  }
  // The check before clearing compares objects, not words. Each edit puts a new object into the
  // store, so a single letter typed during the wait keeps the text, even though the request itself
  // got through.
  async function send(request: SupportRequest) {
    const answer = await emailOperationsService.submitSupport(request);
    // The shell may have ended while the answer was on its way. Then neither its store nor the
    // screen is touched.
    if (shell.hasEnded) return;
    // Whoever has closed the help would wait for an answer.
    if (!answer.ok && hasLeft()) return pushToast(explainRefusal(answer.error), 'error', request.subject);
    // The form is still open here, so the reason appears beside the words it is about.
    if (!answer.ok) return setFault(explainRefusal(answer.error));
    // What was written meanwhile is another request.
    if (unsent.getSnapshot() === written) unsent.clear();
    pushToast(t('contact.received'), 'success', t('contact.answer'));
  }
  // Only the general "temporary" reason gives way to this form's own sentence. More telling ones
  // keep their explanation.
  const explainRefusal = (error: ServiceError) =>
    socialErrorKey(error) === 'socialError.temporary' ? t('contact.failed') : explain(error);

  function submit(event: SubmitEvent) {
    event.preventDefault();
    // A form can be submitted from the keyboard as well, so this doesn't rely on the button's
    // state alone.
    if (isBusy || isBlocked) return;
    // The spread carries the `requestId` along, and trimming makes no new one. The store keeps the
    // untrimmed text, so the fields don't change under the person's hands.
    const request = { ...written, subject: written.subject.trim(), message: written.message.trim() };
    const isComplete = request.subject !== '' && request.message !== '';
    setIncomplete(!isComplete);
    setFault(isComplete ? undefined : t('contact.required'));
    // An incomplete form moves the focus to the first gap: a subject of two spaces gets it even if
    // the message is written, and the message gets it once there is a subject.
    if (isComplete) void run(() => (isOnline ? send(request) : copy(request)));
    else (request.subject ? message : subject).current?.focus();
  }
  return (
    <section>
      <h2>{t('contact.title')}</h2>
      <Form onSubmit={submit}>
        <Field label={t('contact.subject')} required invalid={isMissing('subject')}>
          <TextInput
            ref={subject}
            maxLength={longest.subject}
            value={written.subject}
            onChange={subject => unsent.change({ subject })}
          />
        </Field>
        <Field label={t('contact.description')} required invalid={isMissing('message')}>
          <TextArea
            ref={message}
            rows={5}
            maxLength={longest.message}
            value={written.message}
            onChange={message => unsent.change({ message })}
          />
        </Field>
        {fault && (
          <Notice tone="danger" icon="warning">
            {fault}
          </Notice>
        )}
        <Button type="submit" kind="primary" icon={isOnline ? 'send' : 'copy'} busy={isBusy} disabled={isBlocked}>
          {t(isBusy ? 'contact.sending' : isOnline ? 'contact.submit' : 'contact.copy')}
        </Button>
        {isOnline && <small>{t('contact.hint')}</small>}
        <PersonalDataNotice context="support" />
      </Form>
      <SupportSite />
    </section>
  );
}
