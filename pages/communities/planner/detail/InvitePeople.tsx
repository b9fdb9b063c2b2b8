import { type SubmitEvent, useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { friendService } from '#people/relations/friendService.ts';
import { fitsIdentity } from '#people/search/fitsIdentity.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { eventService } from '../../events/eventService.ts';
import { usePeople } from './usePeople.ts';

const mostFriends = 4;

/** Asks friends by their names and everybody else by mail, and shows who has been asked. */
export function InvitePeople({ eventId, news }: { eventId: string; news: number }) {
  const { t } = useTranslation('events');
  const { use } = useShell();
  const friends = useStoreValue(use(friendService), state => state.friends);
  const invitations = useLoaded(eventId, () => eventService.listInvites(eventId));
  useReloadAfter(news, invitations.reload);
  const invited = invitations.state === 'there' ? invitations.data : [];
  const findPerson = usePeople(invited.flatMap(({ userId }) => userId ?? []));
  const [typed, setTyped] = useState('');
  const [isBusy, setBusy] = useState(false);
  const isAddress = typed.includes('@', 1);
  const found = typed.trim() && !isAddress ? friends.filter(friend => fitsIdentity(typed, friend)) : [];
  const isInvited = (id: string) => invited.some(({ userId }) => userId === id);

  async function invite(work: () => Promise<ServiceResult>) {
    setBusy(true);
    const answer = await work();
    setBusy(false);
    if (!answer.ok) return pushFailure(answer.error);
    setTyped('');
    invitations.reload();
  }
  async function submit(event: SubmitEvent) {
    event.preventDefault();
    if (!isBusy && typed.trim()) {
      await invite(async () => eventService.inviteEmail(eventId, typed, await digest(newToken())));
    }
  }
  return (
    <>
      <form onSubmit={event => void submit(event)}>
        <div>
          <TextInput
            aria-label={t('detail.inviteByEmail')}
            placeholder={t('detail.invitePlaceholder')}
            value={typed}
            onChange={setTyped}
            autoComplete="off"
          />
          <Button type="submit" disabled={isBusy || !isAddress}>
            {t('detail.sendInvite')}
          </Button>
        </div>
      </form>
      {found.slice(0, mostFriends).map(friend => (
        <ListRow
          key={friend.userId}
          start={<MemberAvatar member={friend} size={30} imageAlt="" />}
          title={friend.displayName}
          detail={isInvited(friend.userId) ? t('status.invited') : t('detail.sendInvite')}
          disabled={isBusy || isInvited(friend.userId)}
          onClick={() => void invite(() => eventService.inviteUser(eventId, friend.userId))}
        />
      ))}
      {invited.length > 0 && (
        <p className="communities-event-invited">
          {t('status.invited')}:{' '}
          {invited
            .map(({ userId, invitedEmail }) => (userId && findPerson(userId)?.displayName) || invitedEmail)
            .filter(Boolean)
            .join(', ')}
        </p>
      )}
    </>
  );
}

const newToken = () => crypto.randomUUID().replaceAll('-', '');

async function digest(token: string): Promise<string> {
  const bytes = new Uint8Array(await crypto.subtle.digest('SHA-256', new TextEncoder().encode(token)));
  return Array.from(bytes, byte => byte.toString(16).padStart(2, '0')).join('');
}
