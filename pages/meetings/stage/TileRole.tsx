import { communityStore } from '#communities/joined/communityStore.ts';
import { roleDisplayName } from '#communities/rules/roleDisplayName.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { MeetingParticipant } from '../model/meetingSessionSnapshot.ts';
import { meetingSession } from '../session/meetingSession.ts';

/** What somebody is in the meeting and, unless it is what everybody is, in its community. */
export function TileRole({ role, communityRole }: Pick<MeetingParticipant, 'role' | 'communityRole'>) {
  const { t } = useTranslation('meetings');
  const { t: tMessaging } = useTranslation('messaging');
  const communityId = useShellValue(
    shell => shell.use(meetingSession),
    ({ context }) => context?.communityId,
  );
  // Guests come from elsewhere and don't have the community's roles.
  const known = useShellValue(
    shell => shell.use(communityStore),
    all => all.find(({ id }) => id === communityId)?.roles.find(({ name }) => name === communityRole),
  );
  const isEverybodys = known?.isDefault || known?.systemKey === 'member';
  const names = [t(`role.${role}`), !isEverybodys && (known ? roleDisplayName(known, tMessaging) : communityRole)];
  return <small className="meetings-tile-role">{names.filter(Boolean).join(' / ')}</small>;
}
