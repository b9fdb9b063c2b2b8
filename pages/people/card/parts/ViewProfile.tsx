import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { showProfile } from '../../opening/openProfile.ts';

/** From the card to the page. */
export function ViewProfile({ member }: { member: WorkspaceMember }) {
  const { t } = useTranslation('common');
  const shell = useShell();
  return (
    <Button
      className="people-view"
      // Beside writing to somebody it stays in the background.
      kind={shell.userId === member.userId ? 'soft' : 'quiet'}
      size="s"
      onClick={() => {
        shell.overlays.closeProfile();
        void showProfile(shell, member);
      }}
    >
      {t('preview.viewProfile')}
    </Button>
  );
}
