import '#i18n/locales/runningEnglish.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SidebarEntry } from '#shell/frame/SidebarEntry.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { ownBusinesses } from './ownBusinesses.ts';

/** The way to the businesses that somebody runs, with the number of teams that would like to have them. */
export function OwnerButton({ compact }: { compact: boolean }) {
  const { t } = useTranslation('businessOwner');
  const { navigation, use } = useShell();
  const waiting = useStoreValue(use(ownBusinesses), ({ invitations }) => invitations.length);
  return (
    <SidebarEntry
      name="business"
      label={t('entry.label')}
      icon="briefcase"
      view="businessOwner"
      waiting={{ count: waiting, what: t('invitations.title') }}
      compact={compact}
      onOpen={() => void navigation.open('businessOwner')}
    />
  );
}
