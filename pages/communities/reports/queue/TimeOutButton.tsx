import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { useCommunity } from '../../joined/useCommunity.ts';
import { moderationDialog, timedOutMembers } from '../../menus/menuServices.ts';
import { getCommunityAccess } from '../../rules/communityPermissions.ts';
import { canModerateMember } from '../../rules/roleHierarchy.ts';

interface TimeOutButtonProps {
  communityId: string;
  /** Whom a report is about, if that is known. */
  personId: string | undefined;
  /** What the field for the reason begins with. */
  reason: string;
  disabled: boolean;
  onDone(reason: string): void;
}

/** Leads from a report to a time-out, for those who may give one to whoever it is about, unless one lasts already. */
export function TimeOutButton({ communityId, personId, reason, disabled, onDone }: TimeOutButtonProps) {
  const { t } = useTranslation('community');
  const { use, userId, dialogs } = useShell();
  const dialog = use(moderationDialog);
  const community = useCommunity(communityId);
  const member = community?.members.find(one => one.userId === personId);
  const isTimedOut = useShellValue(
    shell => shell.use(timedOutMembers),
    isTimedOut => personId !== undefined && isTimedOut(communityId, personId),
  );
  if (!dialog || !community || !member || isTimedOut) return null;
  if (!canModerateMember(getCommunityAccess(userId, community), community, member, 'timeout')) return null;
  return (
    <Button
      size="s"
      icon="clock"
      disabled={disabled}
      onClick={() => void dialogs.open(dialog, { community, member, action: 'timeout', reason, onDone })}
    >
      {t('moderation.timeoutMember', { name: member.displayName })}
    </Button>
  );
}
