import { useState } from 'react';
import { directMessageApi } from '#direct/messages/directMessageApi.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { friendService } from '../../relations/friendService.ts';

/** Sends a link to friends, each with one press. */
export function SendToFriend({ link }: { link: string }) {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const friends = useShellValue(
    ({ use }) => use(friendService),
    state => state.friends,
  );
  const [sentTo, setSentTo] = useState<Readonly<Record<string, 'sending' | 'sent'>>>({});
  if (!friends.length) return null;

  async function send(userId: string) {
    const mark = (state: 'sending' | 'sent') => setSentTo(last => ({ ...last, [userId]: state }));
    mark('sending');
    const opened = await directMessageApi.createOrOpenDirectConversation(userId);
    const message = opened.ok && { conversationId: opened.data, body: link, clientMessageId: crypto.randomUUID() };
    const answer = message ? await directMessageApi.sendDirectMessage(message) : opened;
    if (answer.ok) return mark('sent');
    setSentTo(({ [userId]: _, ...others }) => others);
    pushFailure(answer.error);
  }
  return (
    <details>
      <summary>
        <Icon name="send" />
        {t('share.message')}
        <Icon name="chevronRight" size="sm" />
      </summary>
      <ul>
        {friends.map(friend => (
          <li key={friend.userId}>
            <ListRow start={<MemberAvatar member={friend} size={34} imageAlt="" />} title={friend.displayName} />
            <Button
              size="s"
              kind="soft"
              busy={sentTo[friend.userId] === 'sending'}
              disabled={sentTo[friend.userId] === 'sent'}
              onClick={() => void send(friend.userId)}
            >
              {sentTo[friend.userId] === 'sent' ? tCommon('action.done') : t('share.send')}
            </Button>
          </li>
        ))}
      </ul>
    </details>
  );
}
