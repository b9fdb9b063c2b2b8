import { type RefObject, useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { keepWriting } from '#ui/surroundings/keepWriting.ts';
import { communityMessagingCopy } from '../copy/communityMessagingCopy.ts';
import { EmojiPicker } from '../emoji/EmojiPicker.tsx';
import { readStickerId } from '../text/readStickerId.ts';
import type { MessageActions } from './messageActions.ts';
import type { MessageRow } from './rows/messageRow.ts';
import { MessageHoverActions } from './tools/MessageHoverActions.tsx';

interface RowToolsProps {
  list: RefObject<HTMLElement | null>;
  rows: readonly Pick<MessageRow, 'message' | 'isOwn' | 'canDelete' | 'editedText'>[];
  /** Undefined among direct messages. */
  communityId: string | undefined;
  canReply: boolean;
  canReact: boolean;
  actions: Pick<MessageActions, 'onReply' | 'onStartEdit' | 'onDelete' | 'onContextMenu' | 'onToggleReaction'>;
}

/** One toolbar for the whole list: it stands in the message under the pointer, or in the one with the focus. */
export function RowTools({ list, rows, communityId, canReply, canReact, actions }: RowToolsProps) {
  const { t, locale } = useTranslation('messaging');
  const [pointedAt, setPlace] = useState<HTMLElement | null>(null);
  const [reaction, setReaction] = useState<{ opener: Element; place: HTMLElement | null }>();
  // The picker is outside the message, and belongs to it all the same.
  const place = reaction?.place ?? pointedAt;
  useEffect(() => {
    const root = list.current!;
    const find = ({ target }: Event) =>
      target instanceof Element ? target.closest<HTMLElement>('[data-message-id]') : null;
    const followPointer = (event: Event) => setPlace(find(event));
    // When the tools leave with the pointer, what had the focus among them gives it to its message: nobody has gone there.
    const followFocus = (event: FocusEvent) =>
      setPlace(place => (event.relatedTarget || !place?.isConnected ? find(event) : place));
    const leave = () => setPlace(document.activeElement?.closest<HTMLElement>('[data-message-id]') ?? null);
    const press = (event: MouseEvent) => {
      const isTool = (event.target as Element).closest('.chat-reactions, .chat-message-tools');
      if (isTool || event.button === 2) keepWriting(event);
    };
    root.addEventListener('mousedown', press);
    root.addEventListener('pointerover', followPointer);
    root.addEventListener('focusin', followFocus);
    root.addEventListener('pointerleave', leave);
    return () => {
      root.removeEventListener('mousedown', press);
      root.removeEventListener('pointerover', followPointer);
      root.removeEventListener('focusin', followFocus);
      root.removeEventListener('pointerleave', leave);
    };
  }, [list]);

  const article = place?.querySelector('article');
  const row = rows.find(({ message }) => message.id === place?.dataset.messageId);
  // Nobody can answer or change what the backend doesn't have, nor here what was said in a thread.
  const isAtHand =
    row?.message.localStatus === 'sent' &&
    !row.message.deletedAt &&
    !row.message.threadId &&
    row.editedText === undefined;
  if (!article || !isAtHand) {
    // The picker is gone with its message, and can't say any more that it has closed.
    if (reaction) setReaction(undefined);
    return null;
  }
  const { message, isOwn, canDelete } = row;
  return createPortal(
    <>
      <MessageHoverActions
        canReply={canReply}
        canReact={canReact}
        canEdit={
          isOwn && canReply && !readStickerId(message.body) && !emergencyKillSwitches.isActive('disableMessageEditing')
        }
        canDelete={canDelete}
        deleteName={communityId ? undefined : t('messageAction.delete')}
        onReply={() => actions.onReply(message)}
        onReact={({ currentTarget: opener }) => setReaction(reaction ? undefined : { opener, place })}
        onEdit={() => actions.onStartEdit(message)}
        onDelete={() => actions.onDelete(message)}
        onMore={event => actions.onContextMenu(event, message)}
      />
      {reaction && (
        <EmojiPicker
          mode="reaction"
          label={communityId ? communityMessagingCopy(locale, 'reaction') : t('messageAction.reactionPickerLabel')}
          communityId={communityId}
          triggerRef={{ current: reaction.opener }}
          onClose={() => setReaction(undefined)}
          onSelect={emoji => {
            actions.onToggleReaction(message, emoji);
            setReaction(undefined);
          }}
        />
      )}
    </>,
    article,
  );
}
