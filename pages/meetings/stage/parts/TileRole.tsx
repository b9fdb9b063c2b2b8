import { communityStore } from '#communities/joined/communityStore.ts';
import { roleDisplayName } from '#communities/rules/roleDisplayName.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { MeetingParticipant } from '../../model/meetingSessionSnapshot.ts';
import { meetingSession } from '../../session/meetingSession.ts';

const systemKeys = ['owner', 'admin', 'moderator', 'member'] as const;

/** What somebody is in the meeting and, unless it is what everybody is, in its community. */
export function TileRole({ role, communityRole }: Pick<MeetingParticipant, 'role' | 'communityRole'>) {
  const { t } = useTranslation('meetings');
  const { t: tMessaging } = useTranslation('messaging');
  const communityId = useShellValue(
    shell => shell.use(meetingSession),
    ({ context }) => context?.communityId,
  );
  const known = useShellValue(
    shell => shell.use(communityStore),
    all => all.find(({ id }) => id === communityId)?.roles.find(({ name }) => name === communityRole),
  );
  // Guests come from elsewhere and don't have the community's roles. Those that every community begins with have known
  // names.
  const systemKey = systemKeys.find(key => key === communityRole?.toLowerCase()) ?? null;
  const shown = known ?? (communityRole ? { name: communityRole, systemKey } : undefined);
  const isEverybodys = known?.isDefault || shown?.systemKey === 'member';
  const names = [t(`role.${role}`), shown && !isEverybodys && roleDisplayName(shown, tMessaging)];
  return <small className="meetings-tile-role">{names.filter(Boolean).join(' / ')}</small>;
}
