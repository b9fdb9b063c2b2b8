import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { isDestinationThere } from '#shell/navigation/destinations.ts';
import { openDestination } from '#shell/navigation/openDestination.ts';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';

/** For somebody whom no news can have reached yet: it leads to a first community. */
export function WelcomeCard() {
  const { t } = useTranslation('common');
  const { t: tSetup } = useTranslation('firstLaunch');
  const shell = useShell();
  return (
    <EmptyRoom
      scene="campfire"
      title={t('system.setupComplete')}
      text={tSetup('welcome.communities.body')}
      verb={tSetup('ready.action.communities')}
      onAct={isDestinationThere(shell, 'discover') ? () => void openDestination(shell, 'discover') : undefined}
    />
  );
}
