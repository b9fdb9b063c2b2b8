/*
 * Draws one saved message: who wrote it, where and when, its text, its files, and the controls to
 * open, move or remove it. The entry arrives already joined with its community and channel; the
 * card itself looks up the author's name and picture. If the community or channel is missing, only
 * a short note and the remove button are left. The card keeps no state, and what somebody chooses
 * goes to the caller through actions and onMove.
 */
import { useMemo } from 'react';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useNames } from '#people/media/useNames.ts';
import { useAuthors } from '#people/members/useAuthors.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import { EmojiText } from '../../emoji/EmojiText.tsx';
import type { WorkspaceAttachment } from '../../history/workspaceMessage.ts';
import { AttachmentGalleryCard } from '../../media/AttachmentGalleryCard.tsx';
import { nameFiles } from '../../text/nameFiles.ts';
import type { BookmarkCollection } from '../bookmarkService.ts';
import type { SavedMessageItem } from '../savedMessageService.ts';

/** A saved message with what is known around it. */
export interface SavedEntry {
  readonly id: string;
  readonly item: SavedMessageItem;
  /** Both are missing when the person may no longer read the message. */
  readonly community: WorkspaceCommunity | undefined;
  readonly channel: WorkspaceChannel | undefined;
  /**
   * Undefined when the message lies in no collection, or while the bookmarks aren't loaded.
   */
  readonly collectionId: string | undefined;
}

export interface SavedMessageActions {
  onOpen(item: SavedMessageItem): void;
  onUnsave(item: SavedMessageItem): void;
  onOpenImage(image: WorkspaceAttachment, gallery: readonly WorkspaceAttachment[]): void;
  /** The files of a message, if it is at hand. */
  findAttachments(item: SavedMessageItem): readonly WorkspaceAttachment[];
}

interface SavedMessageCardProps {
  entry: SavedEntry;
  collections: readonly BookmarkCollection[];
  isBusy: boolean;
  actions: SavedMessageActions;
  onMove: (messageId: string, collectionId: string | undefined) => void;
}

/**
 * The choice for no collection needs a value of its own in the Select. It is turned back into
 * undefined before onMove, so it never reaches the backend as an id.
 */
const noCollection = 'all';
/**
 * The card shows at most this many files; of six, the first four.
 */
const mostFiles = 4;
/**
 * Given to useAuthors when the community is missing, because a hook can't be skipped. Being a
 * constant, it is the same object on every render.
 */
const nowhere = { members: [], memberRosterCoverage: 'partial' } as const;

/**
 * The hooks all stand above the early return for unreadable messages, since React needs the same
 * hooks in the same order on every render.
 */
export function SavedMessageCard({ entry, collections, isBusy, actions, onMove }: SavedMessageCardProps) {
  const { t, locale } = useTranslation('feed');
  const { t: tMessaging } = useTranslation('messaging');
  const { item, community, channel, collectionId } = entry;
  // Keeps the same array until the item changes. Written inline, it would be a new one on each
  // render, and useAuthors would see a changed list each time.
  const said = useMemo(() => [item], [item]);
  const { members } = useAuthors(community ?? nowhere, said);
  // Until the members are known, and for whoever has left.
  const { displayName } = useNames(item.authorId, { displayName: community?.name ?? '', username: '' });
  // Used in both results below, so that a message that can't be shown can still be removed.
  const remove = (
    <IconButton
      icon="trash"
      label={communityMessagingCopy(locale, 'savedRemove')}
      onClick={() => actions.onUnsave(item)}
    />
  );
  // From here on both are known to be present, which the names in the header rely on.
  if (!community || !channel) {
    return (
      <article className="chat-kept">
        <p>{t('approvedSocial.unavailable')}</p>
        {remove}
      </article>
    );
  }
  // Undefined when the author isn't among the members. The avatar then has only the user id and
  // the label to go by.
  const author = members.find(member => member.userId === item.authorId);
  // The member's own name wins; otherwise it is what useNames gives, which was handed the
  // community's name to fall back on.
  const name = author?.displayName ?? displayName;
  return (
    <article className="chat-kept">
      <header>
        <MemberAvatar member={author} userId={item.authorId} label={name} size={32} imageAlt="" />
        <div>
          <strong>{name}</strong>
          <small>
            {community.name} / #{channel.name} ·{' '}
            <time dateTime={item.messageCreatedAt}>{dateTimeService.formatFullTimestamp(item.messageCreatedAt)}</time>
          </small>
        </div>
      </header>
      <blockquote>
        <EmojiText text={nameFiles(tMessaging, item.preview)} />
      </blockquote>
      <AttachmentGalleryCard
        attachments={actions.findAttachments(item).slice(0, mostFiles)}
        onOpenImage={actions.onOpenImage}
      />
      <footer>
        <Button size="s" icon="arrowRight" onClick={() => actions.onOpen(item)}>
          {t('prototype.openSaved')}
        </Button>
        {collections.length > 0 && (
          <Select
            className="chat-kept-place"
            aria-label={t('approvedSocial.moveToCollection')}
            disabled={isBusy}
            value={collectionId ?? noCollection}
            options={[
              { value: noCollection, label: t('prototype.all') },
              ...collections.map(({ id, name }) => ({ value: id, label: name })),
            ]}
            onChange={id => onMove(item.messageId, id === noCollection ? undefined : id)}
          />
        )}
        {remove}
      </footer>
    </article>
  );
}
