import { useMember } from '#people/members/useMember.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';

/** Leads to the profile of whoever applied. Until their name is known, the beginning of the id says who it is. */
export function ApplicantName({ userId }: { userId: string }) {
  const shell = useShell();
  const name = useMember(userId)?.displayName ?? userId.slice(0, 8);
  return (
    <Button size="s" kind="quiet" onClick={() => void openProfile(shell, userId)}>
      {name}
    </Button>
  );
}
