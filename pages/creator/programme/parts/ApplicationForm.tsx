/*
 * Lays what somebody types, kept in the applicationDraft store, over starting values from the sent
 * application, the last one remembered or the own profile. Typed fields win, so reading the
 * program again doesn't overwrite them. Sending remembers the draft, submits it trimmed, and calls
 * onAnswered whether it worked or not, so that the page can show what became of it.
 */
import { useState } from 'react';
import { PersonalDataNotice } from '#account/legal/PersonalDataNotice.tsx';
import { useHasLeft } from '#core/loading/useHasLeft.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure, useCoreSocialError } from '#shell/notices/socialError.ts';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { PublisherApplication } from '../programRecords.ts';
import { publisherProgramService } from '../publisherProgramService.ts';
import { type ApplicationDraft, applicationDraft } from './applicationDraft.ts';
import { sentApplication } from './sentApplication.ts';
import './ApplicationForm.css';

/**
 * Least and greatest length of each field. The least is checked on the trimmed text before
 * sending, the greatest is held by maxLength on the text as typed.
 */
const bounds = { name: [2, 80], bio: [20, 2000], company: [2, 160] } as const;

interface ApplicationFormProps {
  /** What has been sent already, if more was asked for. */
  sent?: PublisherApplication | undefined;
  /** What became of the application can be read now. */
  onAnswered(): void;
}

/** Asks for the little that whoever decides wants to know. */
export function ApplicationForm({ sent, onAnswered }: ApplicationFormProps) {
  const { t } = useTranslation('publisher');
  const explain = useCoreSocialError();
  const hasLeft = useHasLeft();
  const { use, userId } = useShell();
  const store = use(applicationDraft);
  // Holds just the fields that were changed, so an empty object means that nothing has been typed
  // since the last successful send.
  const written = useStoreValue(store);
  const own = useStoreValue(use(ownProfileStore));
  // Read once when the form opens, so remembering a new draft in send doesn't shift the starting
  // values underneath it.
  const [last] = useState(() => sentApplication.read(userId));
  // An empty shortBio counts as not handed back and gives way to last.bio, while companyName gives
  // way only when it is null. The spread has to stay last: a field that was typed in and then
  // cleared remains empty instead of jumping back to its starting value.
  const draft: ApplicationDraft = {
    type: sent?.applicationType ?? 'creator',
    name: sent?.displayPublisherName ?? own?.displayName ?? '',
    bio: sent ? sent.shortBio || last.bio : '',
    company: sent ? (sent.companyName ?? last.company) : '',
    ...written,
  };
  const [isBusy, setBusy] = useState(false);
  const [refusal, setRefusal] = useState<string>();
  // Builds on the value the store hands in, not on the rendered one, so quick changes to two
  // fields don't undo each other. This last is the store's content, not the remembered application
  // above.
  const change = (changes: Partial<typeof written>) => store.update(last => ({ ...last, ...changes }));
  const isCompany = draft.type === 'publisher';
  // A company name typed before switching back to creator stays in the draft, but it is no longer
  // asked for and goes out as null.
  const asked = ['name', 'bio', ...(isCompany ? (['company'] as const) : [])] as const;
  // Spaces at the ends don't count: ' A ' has one character left, below the 2 that a name needs.
  const isComplete = asked.every(field => draft[field].trim().length >= bounds[field][0]);

  async function send() {
    // Guards the sending itself, whichever way the form was submitted, and keeps a second one from
    // starting while the first is on its way.
    if (isBusy || !isComplete) return;
    setBusy(true);
    setRefusal(undefined);
    // Comes before the call, so the text is kept even if the reply never arrives.
    sentApplication.remember(userId, draft);
    const answer = await publisherProgramService.submitApplication({
      applicationType: draft.type,
      displayPublisherName: draft.name.trim(),
      shortBio: draft.bio.trim(),
      companyName: isCompany ? draft.company.trim() : null,
      categories: ['general'],
    });
    setBusy(false);
    if (!answer.ok) {
      setRefusal(explain(answer.error));
      // Nobody sees the notice in the form after leaving it, so the failure is also announced
      // outside.
      if (hasLeft()) pushFailure(answer.error);
      // It may have arrived all the same: a browser that sends it twice gets the refusal of the second.
      return onAnswered();
    }
    // Reached on success only, so a failed attempt keeps what was typed. From here on the fields
    // start from what was sent.
    store.set({});
    pushToast(t('apply.sent'), 'success');
    onAnswered();
  }
  return (
    <Form
      className="creator-program-form"
      onSubmit={event => {
        // Keeps the browser from submitting the form itself, which would load the page anew.
        event.preventDefault();
        void send();
      }}
    >
      <GroupHeading hint={t('apply.formLede')}>{t('apply.formTitle')}</GroupHeading>
      <ChoiceCards
        label={t('apply.typeLabel')}
        value={draft.type}
        options={[
          { value: 'creator', icon: 'user', label: t('apply.typeCreator'), hint: t('apply.typeCreatorHint') },
          {
            value: 'publisher',
            icon: 'usersThree',
            label: t('apply.typePublisher'),
            hint: t('apply.typePublisherHint'),
          },
        ]}
        onChange={type => change({ type })}
      />
      {isCompany && (
        <Field label={t('apply.company')} required>
          <TextInput maxLength={bounds.company[1]} value={draft.company} onChange={company => change({ company })} />
        </Field>
      )}
      <Field label={t('apply.displayName')} required>
        <TextInput maxLength={bounds.name[1]} value={draft.name} onChange={name => change({ name })} />
      </Field>
      <Field label={t('apply.bio')} hint={t('apply.bioHint', { count: draft.bio.trim().length })} required>
        <TextArea rows={5} maxLength={bounds.bio[1]} value={draft.bio} onChange={bio => change({ bio })} />
      </Field>
      <PersonalDataNotice context="publisher" />
      {refusal && (
        <Notice tone="danger" icon="warning">
          {refusal}
        </Notice>
      )}
      <Button type="submit" kind="primary" busy={isBusy} disabled={!isComplete}>
        {t('apply.submit')}
      </Button>
    </Form>
  );
}
