import { type ReactNode, useEffect, useState } from 'react';
import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { excerptOf } from '#chat/messages/askToDeleteMessage.tsx';
import { isUnclear, keepRequestId } from '#core/backend/keepRequestId.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useMember } from '#people/members/useMember.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pointBeside } from '#shell/notices/eventPoint.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import type { ShownProduct } from '../../product/shownProduct.ts';
import { unsavedWork } from '../../unsaved/unsavedWork.ts';
import { businessProductDiscussionService, type EntryWish } from '../businessProductDiscussionService.ts';
import { EntryComposer } from '../EntryComposer.tsx';
import type { DiscussionEntry, EntryAuthor } from '../entry.ts';
import { draftKey } from '../writing/entryDrafts.ts';
import './EntryBody.css';

const loadReportDialog = async () => (await import('../reports/DiscussionReportDialog.tsx')).DiscussionReportDialog;

interface EntryBodyProps {
  entry: DiscussionEntry;
  target: ShownProduct;
  mayManage: boolean;
  onChanged(): void;
  children?: ReactNode;
}

/** What somebody has written, with what the reader can do about it. Nothing of people whom the reader has blocked. */
export function EntryBody({ entry, target, mayManage, onChanged, children }: EntryBodyProps) {
  const { t } = useTranslation('discussion');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const drafts = shell.use(unsavedWork);
  const wish: EntryWish = {
    target,
    entryKind: entry.kind,
    parentId: entry.parentId,
    actingAs: entry.author?.kind ?? 'user',
    entry: { id: entry.id, version: entry.version },
  };
  const [isEditing, setEditing] = useState(() => drafts.read(draftKey(wish)) !== undefined);
  const [attempt] = useState(keepRequestId);
  const [latest] = useState(() => createStore(entry));
  useEffect(() => latest.set(entry), [latest, entry]);
  const blocked = useStoreValue(shell.use(blockedUserIds));
  const { id, version, state, author, text, createdAt, editedAt } = entry;

  /** Whoever isn't told whether it is gone can only do the very same again. */
  async function erase() {
    const send = () =>
      attempt(`${id} ${version}`, requestId => businessProductDiscussionService.remove(entry, requestId));
    const first = await send();
    const answer = isUnclear(first) ? await send() : first;
    if (answer.ok) {
      drafts.forget(draftKey(wish));
      setEditing(false);
      pushToast(t('remove.done'), 'success');
    } else if (isUnclear(answer)) {
      pushToast(t('publish.unclear'), 'error', undefined, { label: t('publish.retry'), onSelect: () => void erase() });
    } else pushFailure(answer.error, 'entryRefusal', t('publish.failed'));
    onChanged();
  }
  async function remove() {
    const question = {
      title: t('remove.title'),
      // Others move up or down to its place while people write.
      body: (
        <>
          <p dir="auto">
            <b>{excerptOf(text ?? '')}</b>
          </p>
          {t('remove.body')}
        </>
      ),
      verb: t('remove.verb'),
      tone: 'danger',
    } as const;
    if (await askToConfirm(shell, question)) await erase();
  }
  if (author?.kind === 'user' && blocked.includes(author.person.userId ?? '')) return null;
  return (
    <article className="business-entry-body" data-business={author?.kind === 'business'}>
      {author ? <Face author={author} /> : <i aria-hidden="true" />}
      <div>
        <div className="ui-voiced">
          {author && (
            <header>
              <b>{nameOf(author) ?? t('author.someone')}</b>
              {author.kind === 'business' && <Tag tone="accent">{t('author.business')}</Tag>}
              <time dateTime={createdAt}>{dateTimeService.formatMessageTime(createdAt)}</time>
              {editedAt && <small>{t('entry.edited')}</small>}
              <Quiet>
                {mayManage && (
                  <>
                    <IconButton size="s" icon="edit" label={tCommon('action.edit')} onClick={() => setEditing(true)} />
                    <IconButton size="s" icon="trash" label={tCommon('action.delete')} onClick={() => void remove()} />
                  </>
                )}
                <IconButton
                  size="s"
                  icon="flag"
                  label={t('report.title')}
                  onClick={() => shell.dialogs.open(loadReportDialog, { latest, onOutdated: onChanged })}
                />
              </Quiet>
            </header>
          )}
          {text === null ? (
            <p className="business-entry-gone">{t(state === 'author_deleted' ? 'entry.deleted' : 'entry.hidden')}</p>
          ) : (
            <p>{renderLinkedText(text)}</p>
          )}
        </div>
        {isEditing && author && (
          <EntryComposer
            wish={wish}
            text={text ?? ''}
            label={author.kind === 'business' ? `${t('publish.edit')} · ${t('publish.asBusiness')}` : t('publish.edit')}
            onCancel={() => setEditing(false)}
            onOutdated={onChanged}
            onDone={() => {
              setEditing(false);
              onChanged();
            }}
          />
        )}
        {children}
      </div>
    </article>
  );
}

const nameOf = ({ kind, organizationLabel, person }: EntryAuthor) => {
  if (kind === 'business') return organizationLabel;
  return person.state === 'visible' ? person.displayName : null;
};

const size = 34;

function Face({ author }: { author: EntryAuthor }) {
  const { organizationId, person } = author;
  const name = nameOf(author) ?? '';
  if (organizationId) return <PlaceMark community={{ id: organizationId, name }} size={size} />;
  if (!person.userId || person.state !== 'visible') return <MemberAvatar displayName={name} size={size} imageAlt="" />;
  return <PersonFace userId={person.userId} name={name} />;
}

function PersonFace({ userId, name }: { userId: string; name: string }) {
  const { t } = useTranslation('discussion');
  const { overlays } = useShell();
  const member = useMember(userId);
  return (
    <button
      type="button"
      disabled={!member}
      aria-label={t('author.open', { name })}
      onClick={event => member && overlays.openProfile(member, pointBeside(event))}
    >
      <MemberAvatar member={member} userId={userId} displayName={name} size={size} imageAlt="" />
    </button>
  );
}
