import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { isDestinationThere } from '#shell/navigation/destinations.ts';
import { openDestination } from '#shell/navigation/openDestination.ts';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';

/** For somebody whom no news can have reached yet: it leads to a first community. */
export function WelcomeCard() {
  const { t } = useTranslation('common');
  const { t: tSetup } = useTranslation('firstLaunch');
  const shell = useShell();
  return (
    <ErrorStateCard
      state="empty"
      icon="usersThree"
      title={t('system.setupComplete')}
      description={tSetup('welcome.communities.body')}
      retryLabel={tSetup('ready.action.communities')}
      onRetry={isDestinationThere(shell, 'discover') ? () => void openDestination(shell, 'discover') : undefined}
    />
  );
}
