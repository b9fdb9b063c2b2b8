import { useRef, useState } from 'react';
import { directMessageApi } from '#direct/messages/directMessageApi.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { fitsIdentity } from '../../search/fitsIdentity.ts';
import { listRecipients } from './listRecipients.ts';

/** Of more people, the person searches for those whom they mean. */
const mostShown = 6;

/** Sends a link to people whom the person knows, each with one press. */
export function SendToPeople({ link }: { link: string }) {
  const { t } = useTranslation('profile');
  const shell = useShell();
  // Whoever has got the link would otherwise move to the top.
  const [people] = useState(() => listRecipients(shell));
  const [search, setSearch] = useState('');
  const [sentTo, setSentTo] = useState<Readonly<Record<string, 'sending' | 'sent'>>>({});
  /** The same for every try, so that a message whose answer got lost isn't stored twice. */
  const messageIds = useRef<Record<string, string>>({});
  const shown = people.filter(person => fitsIdentity(search, person)).slice(0, mostShown);

  async function send(userId: string) {
    const mark = (state: 'sending' | 'sent') => setSentTo(last => ({ ...last, [userId]: state }));
    mark('sending');
    const opened = await directMessageApi.createOrOpenDirectConversation(userId);
    messageIds.current[userId] ??= crypto.randomUUID();
    const clientMessageId = messageIds.current[userId];
    const message = opened.ok && { conversationId: opened.data, body: link, clientMessageId };
    const answer = message ? await directMessageApi.sendDirectMessage(message) : opened;
    if (answer.ok) return mark('sent');
    setSentTo(({ [userId]: _, ...others }) => others);
    pushFailure(answer.error, undefined, t('share.sendFailed'));
  }
  return (
    <details>
      <summary>
        <Icon name="send" />
        {t('share.message')}
        <Icon name="chevronRight" size="sm" />
      </summary>
      {people.length > mostShown && (
        <SearchInput value={search} onChange={setSearch} placeholder={t('connections.search')} />
      )}
      {shown.length === 0 && <p>{t(people.length ? 'connections.none' : 'share.nobody')}</p>}
      <ul aria-label={t('share.recipients')}>
        {shown.map(person => (
          <li key={person.userId}>
            <ListRow start={<MemberAvatar member={person} size={34} imageAlt="" />} title={person.displayName} />
            <Button
              size="s"
              kind="soft"
              busy={sentTo[person.userId] === 'sending'}
              disabled={sentTo[person.userId] === 'sent'}
              onClick={() => void send(person.userId)}
            >
              {sentTo[person.userId] === 'sent' ? t('share.sent') : t('share.send')}
            </Button>
          </li>
        ))}
      </ul>
    </details>
  );
}
