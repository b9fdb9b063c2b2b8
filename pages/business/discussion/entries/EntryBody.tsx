import { type ReactNode, useState } from 'react';
import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { keepRequestId } from '#core/backend/keepRequestId.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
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
import { businessProductDiscussionService } from '../businessProductDiscussionService.ts';
import { EntryComposer } from '../EntryComposer.tsx';
import type { DiscussionEntry, EntryAuthor } from '../entry.ts';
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
  const [isEditing, setEditing] = useState(false);
  const [attempt] = useState(keepRequestId);
  const blocked = useStoreValue(shell.use(blockedUserIds));
  const { id, kind, version, parentId, state, author, text, createdAt, editedAt } = entry;

  async function remove() {
    const question = {
      title: t('remove.title'),
      body: t('remove.body'),
      verb: t('remove.verb'),
      tone: 'danger',
    } as const;
    if (!(await askToConfirm(shell, question))) return;
    const answer = await attempt(`${id} ${version}`, requestId =>
      businessProductDiscussionService.remove(entry, requestId),
    );
    if (answer.ok) pushToast(t('remove.done'), 'success');
    else pushFailure(answer.error, 'entryRefusal', t('publish.failed'));
    onChanged();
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
                  onClick={() => shell.dialogs.open(loadReportDialog, { entry })}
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
            wish={{ target, entryKind: kind, parentId, actingAs: author.kind, entry: { id, version } }}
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
