import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Chip } from '#ui/choices/Chip.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { communityMessagingCopy } from '../copy/communityMessagingCopy.ts';
import { forumTagLabel } from './forumTagLabel.ts';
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
  longestText: number;
  onChange: (draft: ForumPostDraft) => void;
  onClose: () => void;
  onCreate: (draft: ForumPostDraft) => Promise<ServiceResult>;
}

export function ForumPostComposeDialog(props: ForumPostComposeDialogProps) {
  const { draft, longestText, onChange, onClose, onCreate } = props;
  const { t: tFeed } = useTranslation('feed');
  const { t: tEvents } = useTranslation('events');
  const { t, locale } = useTranslation('community');
  const { title, body, tags } = draft;
  const toggle = (tag: ForumTag) =>
    onChange({ ...draft, tags: tags.includes(tag) ? tags.filter(one => one !== tag) : [...tags, tag] });
  return (
    <FormDialog
      className="chat-forum-form"
      kicker={communityMessagingCopy(locale, 'forumDiscussion')}
      title={tFeed('onboarding.compose')}
      verb={tFeed('onboarding.compose')}
      busyVerb={t('channel.creating')}
      isComplete={title.trim() !== '' && body.trim() !== ''}
      onSubmit={() => onCreate(draft)}
      onClose={onClose}
      keepsText
    >
      <Field label={tEvents('field.title')}>
        <TextInput
          data-dialog-initial-focus
          maxLength={180}
          value={title}
          onChange={next => onChange({ ...draft, title: next })}
        />
      </Field>
      <Field label={communityMessagingCopy(locale, 'forumMessage')}>
        <TextArea rows={6} maxLength={longestText} value={body} onChange={next => onChange({ ...draft, body: next })} />
      </Field>
      <div>
        {authorForumTags.map(tag => (
          <Chip key={tag} pressed={tags.includes(tag)} onClick={() => toggle(tag)}>
            {forumTagLabel(tag, locale)}
          </Chip>
        ))}
      </div>
    </FormDialog>
  );
}
