import { useMember } from '#people/members/useMember.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';

/**
 * Leads to the profile of whoever applied. Anybody can take the name of somebody else, but not their username. Until that
 * is known, the beginning of the id says who it is.
 */
export function ApplicantName({ userId }: { userId: string }) {
  const shell = useShell();
  const username = useMember(userId)?.username;
  return (
    <Button size="s" kind="quiet" onClick={() => void openProfile(shell, userId)}>
      {username ? `@${username}` : userId.slice(0, 8)}
    </Button>
  );
}
