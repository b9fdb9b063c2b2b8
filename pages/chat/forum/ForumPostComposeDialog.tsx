import type { FormEvent } from 'react';
import { useId, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Chip } from '#ui/choices/Chip.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { communityMessagingCopy } from '../copy/communityMessagingCopy.ts';
import { forumTagLabel } from '../copy/forumTagLabel.ts';
import { authorForumTags, type ForumTag } from './forumTags.ts';
import './ForumPostComposeDialog.css';

export interface ForumPostDraft {
  readonly title: string;
  readonly body: string;
  readonly tags: readonly ForumTag[];
}

interface ForumPostComposeDialogProps {
  /** Kept by whoever opens the dialog, so that closing it loses nothing. */
  draft: ForumPostDraft;
  onChange: (draft: ForumPostDraft) => void;
  onClose: () => void;
  /** Answers whether the post stands in the forum: only then does the dialog close. */
  onCreate: (draft: ForumPostDraft) => Promise<boolean>;
}

export function ForumPostComposeDialog({ draft, onChange, onClose, onCreate }: ForumPostComposeDialogProps) {
  const { t: tCommon } = useTranslation('common');
  const { t: tFeed } = useTranslation('feed');
  const { t: tEvents } = useTranslation('events');
  const { t, locale } = useTranslation('community');
  const form = useId();
  const [isSaving, setSaving] = useState(false);
  const { title, body, tags } = draft;
  const isComplete = title.trim() !== '' && body.trim() !== '';

  async function create(event: FormEvent) {
    event.preventDefault();
    if (!isComplete || isSaving) return;
    setSaving(true);
    const isCreated = await onCreate(draft);
    setSaving(false);
    if (isCreated) onClose();
  }
  const toggle = (tag: ForumTag) =>
    onChange({ ...draft, tags: tags.includes(tag) ? tags.filter(one => one !== tag) : [...tags, tag] });
  return (
    <Dialog
      open
      kicker={communityMessagingCopy(locale, 'forumDiscussion')}
      title={tFeed('onboarding.compose')}
      onClose={onClose}
      actions={
        <>
          <Button onClick={onClose}>{tCommon('action.cancel')}</Button>
          <Button type="submit" form={form} kind="primary" disabled={!isComplete} busy={isSaving}>
            {isSaving ? t('channel.creating') : tFeed('onboarding.compose')}
          </Button>
        </>
      }
    >
      <form id={form} className="chat-forum-form" onSubmit={event => void create(event)}>
        <Field label={tEvents('field.title')}>
          <TextInput
            data-dialog-initial-focus
            maxLength={180}
            value={title}
            onChange={next => onChange({ ...draft, title: next })}
          />
        </Field>
        <Field label={communityMessagingCopy(locale, 'forumMessage')}>
          <TextArea rows={6} maxLength={4000} value={body} onChange={next => onChange({ ...draft, body: next })} />
        </Field>
        <div>
          {authorForumTags.map(tag => (
            <Chip key={tag} pressed={tags.includes(tag)} onClick={() => toggle(tag)}>
              {forumTagLabel(tag, locale)}
            </Chip>
          ))}
        </div>
      </form>
    </Dialog>
  );
}
