import { type ReactNode, type SubmitEvent, useId, useState } from 'react';
import { countCharacters } from '#core/values/countCharacters.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { explainFailure } from '#shell/notices/socialError.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { findWritten, useMeantEscape } from '#ui/layers/useMeantEscape.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { isOutdated } from '../product/isOutdated.ts';
import { unsavedWork } from '../unsaved/unsavedWork.ts';
import { businessProductDiscussionService, type EntryWish } from './businessProductDiscussionService.ts';
import { longestEntry, validateDiscussionText } from './entryText.ts';
import { draftKey, type EntryDraft, publishDraft, takeVersions } from './writing/entryDrafts.ts';
import './EntryComposer.css';

interface EntryComposerProps {
  wish: EntryWish;
  /** What stands there already. */
  text?: string;
  label: string;
  placeholder?: string;
  /** What becomes of it, or what it is about. */
  help?: ReactNode;
  verb?: string;
  /** What is said, and can be done, while nobody knows whether it is published. */
  doubt?: { readonly text: string; readonly verb: string };
  /** Whose words go first when it is refused: see `explainCode`. */
  topic?: string;
  /** Asks before it is published, in place of the box to tick. */
  confirm?: (text: string) => Promise<boolean>;
  onDone(): void;
  /** Without it the field is always there. */
  onCancel?: () => void;
  /** What the entry is to, or was, has changed, or the product itself. */
  onOutdated(): void;
}

const outdated = [
  'VERSION_CONFLICT',
  'CONTEXT_STALE',
  'PARENT_UNAVAILABLE',
  'ENTRY_UNAVAILABLE',
  'ENTRY_DELETED',
  'REVISION_CONFLICT',
];

/**
 * Where people write something that everybody reads. It stays until it is published, also when they look elsewhere or
 * restart.
 */
export function EntryComposer({
  wish,
  text: before = '',
  label,
  placeholder = label,
  help,
  verb,
  doubt,
  topic = 'entryRefusal',
  confirm,
  onDone,
  onCancel,
  onOutdated,
}: EntryComposerProps) {
  const { t, locale } = useTranslation('discussion');
  const { t: tCommon } = useTranslation('common');
  const { t: tProducts } = useTranslation('products');
  const shell = useShell();
  const drafts = shell.use(unsavedWork);
  const key = draftKey(wish);
  const [begun] = useState(() => drafts.read<EntryDraft>(key));
  const [draft, setDraft] = useState(begun ?? { text: before, since: takeVersions(wish) });
  const [approved, setApproved] = useState<string>();
  const [isBusy, setBusy] = useState(false);
  const [error, setError] = useState<ServiceError>();
  const noticeId = useId();
  const isMeant = useMeantEscape();
  const { text, sent, since } = draft;
  const isUnclear = sent !== undefined && !isBusy;
  const isReady = isUnclear || (validateDiscussionText(text) !== undefined && (confirm || approved === text));

  function keep(next: EntryDraft) {
    setDraft(next);
    // Whoever has signed out meanwhile leaves nothing behind.
    if (shell.hasEnded) return;
    if (next.text || next.sent) drafts.keep(key, next);
    else drafts.forget(key);
  }
  async function publish(submission: SubmitEvent) {
    submission.preventDefault();
    if (isBusy || !isReady || (!sent && confirm && !(await confirm(text)))) return;
    setBusy(true);
    setError(undefined);
    const answer = await publishDraft(businessProductDiscussionService, { ...wish, ...since }, draft, next =>
      keep({ ...next, since }),
    );
    setBusy(false);
    if (answer.ok) {
      if (!confirm) pushToast(t('publish.done'), 'success');
      return onDone();
    }
    setError(answer.error);
    if (!outdated.includes(answer.error.code)) return;
    setApproved(undefined);
    keep({ text });
    // When its business has taken the product back, what stands here goes with the page.
    if (!confirm && isOutdated(answer.error)) pushToast(tProducts('seller.changed'), 'info');
    onOutdated();
  }
  function cancel() {
    drafts.forget(key);
    onCancel?.();
  }
  return (
    <form
      className="business-entry-composer"
      onSubmit={submission => void publish(submission)}
      onKeyDown={event => {
        const isOther = event.key !== 'Escape' || event.repeat || event.nativeEvent.isComposing;
        if (isOther || !onCancel || isBusy || sent) return;
        event.stopPropagation();
        if (isMeant(findWritten(before, text))) cancel();
      }}
    >
      <TextArea
        rows={3}
        aria-label={label}
        aria-describedby={error || isUnclear ? noticeId : undefined}
        placeholder={placeholder}
        value={text}
        onChange={next => keep({ text: next, since })}
        readOnly={isBusy || sent !== undefined}
        // What was begun before only stands there again: nobody is drawn away from what they read.
        autoFocus={onCancel !== undefined && !begun}
      />
      {help && <p>{help}</p>}
      {(error || isUnclear) && (
        <div id={noticeId}>
          <Notice tone={isUnclear ? 'warning' : 'danger'} icon="warning">
            {isUnclear
              ? (doubt?.text ?? (
                  <>
                    <b>{t('publish.unclear')}</b> {t('publish.unclearGuidance')}
                  </>
                ))
              : explainFailure(error, locale, false, topic, t('publish.failed'))}
          </Notice>
        </div>
      )}
      <footer>
        {!confirm && !sent && (
          <Checkbox
            checked={approved === text && text !== ''}
            disabled={isBusy || validateDiscussionText(text) === undefined}
            onChange={isChecked => setApproved(isChecked ? text : undefined)}
            label={t('publish.approve')}
          />
        )}
        {!confirm && wish.actingAs === 'business' && <Tag tone="accent">{t('publish.asBusiness')}</Tag>}
        <small>{`${writeUsed(countCharacters(text.trim()), longestEntry, locale)} · ${t('publish.shortest')}`}</small>
        {onCancel && !sent && (
          <Button disabled={isBusy} onClick={cancel}>
            {tCommon('action.cancel')}
          </Button>
        )}
        <Button type="submit" kind="soft" busy={isBusy} disabled={!isReady}>
          {isBusy
            ? t('publish.sending')
            : isUnclear
              ? (doubt?.verb ?? t('publish.retry'))
              : (verb ?? t('publish.verb'))}
        </Button>
      </footer>
    </form>
  );
}
