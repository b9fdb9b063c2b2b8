import { communityStore } from '#communities/joined/communityStore.ts';
import { getMemberRoles } from '#communities/rules/memberRoles.ts';
import { nameRole } from '#communities/rules/nameRole.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { MeetingParticipant } from '../model/meetingSnapshot.ts';
import { meetingSession } from '../session/meetingSession.ts';

/** What somebody is in the meeting and, as far as that is known, in its community. */
export function TileRole({ identity, role }: Pick<MeetingParticipant, 'identity' | 'role'>) {
  const { t } = useTranslation('meetings');
  const { t: tMessaging } = useTranslation('messaging');
  const communityId = useShellValue(
    shell => shell.use(meetingSession),
    ({ context }) => context?.communityId,
  );
  const ofCommunity = useShellValue(
    shell => shell.use(communityStore),
    all => {
      const community = all.find(({ id }) => id === communityId);
      const member = community?.members.find(({ userId }) => userId === identity);
      return (
        member &&
        getMemberRoles(member, community!).find(({ systemKey, isDefault }) => !isDefault && systemKey !== 'member')
      );
    },
  );
  const names = [t(`role.${role}`), ofCommunity && nameRole(ofCommunity, tMessaging)];
  return <small className="meetings-tile-role">{names.filter(Boolean).join(' / ')}</small>;
}
