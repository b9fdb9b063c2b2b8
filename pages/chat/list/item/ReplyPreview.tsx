import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useNames } from '#people/media/useNames.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { Awaited } from '#ui/lists/Awaited.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import { EmojiText } from '../../emoji/EmojiText.tsx';
import { nameFiles } from '../../text/nameFiles.ts';
import { wordsOf } from '../../text/wordsOf.ts';
import type { MessageRow } from '../rows/messageRow.ts';
import type { MessageView } from './messageView.ts';
import './ReplyPreview.css';

interface ReplyPreviewProps {
  row: MessageRow;
  view: MessageView;
  onOpen: (messageId: string) => void;
}

/** The message that this one answers, in one line. */
export function ReplyPreview({ row, view, onOpen }: ReplyPreviewProps) {
  const { t, locale } = useTranslation('messaging');
  const { message, original, originalMember, isOriginalHidden } = row;
  const { displayName: faceName } = useNames(original?.authorId, { displayName: '', username: '' });
  const unknown = communityMessagingCopy(locale, 'unknownMember');
  const nobody = view.isRosterPartial ? <Awaited>{unknown}</Awaited> : unknown;
  const name = originalMember?.displayName || (view.isRosterPartial && faceName) || nobody;
  const text = () => {
    if (!original) return communityMessagingCopy(locale, 'originalUnavailable');
    if (original.deletedAt) return communityMessagingCopy(locale, 'originalDeleted');
    return isOriginalHidden ? t('channel.blockedTitle') : nameFiles(t, wordsOf(original.body), original.attachments);
  };
  return (
    <button type="button" className="chat-original" onClick={() => onOpen(message.replyToMessageId!)}>
      <Icon name="reply" size={13} />
      {original && <b>{name}</b>}
      <span>
        <EmojiText text={text()} />
      </span>
    </button>
  );
}
