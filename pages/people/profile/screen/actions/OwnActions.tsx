import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { MemberProfile } from '../../../records/memberProfile.ts';
import { shareProfile } from '../../sharing/shareProfile.ts';

export function OwnActions({ profile }: { profile: MemberProfile }) {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  return (
    // biome-ignore lint/a11y/useSemanticElements: these are buttons, not fields
    <div className="people-page-actions" role="group" aria-label={t('page.actions')}>
      <Button icon="edit" onClick={() => shell.overlays.openSettings('Profile')}>
        {t('page.edit')}
      </Button>
      <IconButton icon="share" label={tCommon('action.share')} onClick={() => void shareProfile(shell, profile)} />
    </div>
  );
}
