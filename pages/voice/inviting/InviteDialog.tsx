import { useState } from 'react';
import { useCommunity } from '#communities/joined/useCommunity.ts';
import { useStatusText } from '#communities/members/useStatusText.ts';
import { searchMembers } from '#communities/rules/searchMembers.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { useRoomEnd } from '../rooms/useRoomEnd.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { mayBeInvited } from './mayBeInvited.ts';
import { roomRings } from './roomRings.ts';
import type { RoomRing } from './voiceCallInviteService.ts';
import './InviteDialog.css';

/** So many are seen at a glance. */
const fewPeople = 8;
const mostShown = 50;

/** Those who are likely to come stand first. */
const ranks = ['online', 'idle', 'dnd'];
const byPresence = (one: WorkspaceMember, other: WorkspaceMember) =>
  ranks.indexOf(one.status) - ranks.indexOf(other.status) || one.displayName.localeCompare(other.displayName);

const outcomes = {
  ringing: 'call.ringing',
  declined: 'call.declined',
  timeout: 'call.noAnswer',
  busy: 'call.callBusy',
  failed: 'call.couldNotConnect',
} as const;

/** Who of the community is around: one press rings them, and the next one too. */
export function InviteDialog({ room, onClose }: DialogProps & { room: RoomRing['room'] }) {
  const { t } = useTranslation('voice');
  const { use } = useShell();
  const [search, setSearch] = useState('');
  const community = useCommunity(room.communityId);
  const participants = useShellValue(
    shell => shell.use(voiceSession),
    voice => voice.participants,
  );
  const blocked = useStoreValue(use(blockedUserIds));
  // Whoever came would find nobody there.
  useRoomEnd(onClose);
  const around = community?.members.filter(member => mayBeInvited(member, participants, blocked)) ?? [];
  const found = searchMembers(around, community?.roles ?? [], search)
    .toSorted(byPresence)
    .slice(0, mostShown);
  return (
    <Dialog open size="s" label={t('invite.dialog')} title={t('invite.title')} onClose={onClose}>
      {around.length > fewPeople && (
        <SearchInput
          aria-label={t('invite.searchAria')}
          placeholder={t('invite.searchPlaceholder')}
          maxLength={80}
          value={search}
          onChange={setSearch}
        />
      )}
      <ul className="voice-invite">
        {found.map(member => (
          <li key={member.userId}>
            <InvitedRow
              member={member}
              onClick={() => {
                const { userId: id, displayName: name, avatarUrl } = member;
                void use(roomRings).ring({ id, name, avatarUrl }, room);
              }}
            />
          </li>
        ))}
      </ul>
      {!found.length && <p>{t(search.trim() ? 'invite.noMatches' : 'invite.empty')}</p>}
    </Dialog>
  );
}

function InvitedRow({ member, onClick }: { member: WorkspaceMember; onClick(): void }) {
  const { t } = useTranslation('voice');
  const status = useShellValue(
    ({ use }) => use(roomRings),
    ({ outgoing, asked }) => [outgoing, ...asked].find(ring => ring?.target.id === member.userId)?.status,
  );
  const presence = useStatusText(member);
  return (
    <ListRow
      start={<MemberAvatar member={member} size={34} imageAlt="" />}
      title={member.displayName}
      detail={
        status && status in outcomes
          ? t(outcomes[status as keyof typeof outcomes])
          : `@${member.username} · ${presence}`
      }
      // Really disabled, it would lose the focus.
      aria-disabled={status === 'ringing'}
      onClick={() => status !== 'ringing' && onClick()}
    />
  );
}
