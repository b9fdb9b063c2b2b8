import '#i18n/locales/workEnglish.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SidebarButton } from '#shell/frame/SidebarButton.tsx';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Count } from '#ui/controls/Count.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ownBusinesses } from './ownBusinesses.ts';
import './OwnerButton.css';

/** The way to the businesses that somebody runs, with the number of teams that would like to have them. */
export function OwnerButton({ compact }: { compact: boolean }) {
  const { t } = useTranslation('businessOwner');
  const { t: tWindow } = useTranslation('navigation');
  const { navigation, use } = useShell();
  const isOpen = useShellValue(
    shell => shell.navigation,
    ({ view }) => view === 'businessOwner',
  );
  const waiting = useStoreValue(use(ownBusinesses), ({ invitations }) => invitations.length);
  return (
    <div className="business-owner-button">
      <SidebarButton
        data-nav-key="businessOwner"
        current={isOpen}
        aria-label={t('entry.label')}
        aria-description={
          waiting ? tWindow('badge.value', { destination: t('invitations.title'), value: waiting }) : undefined
        }
        tooltip={compact ? t('entry.label') : undefined}
        start={<Icon name="briefcase" filled={isOpen} />}
        end={<Count value={waiting} />}
        onClick={() => void navigation.open('businessOwner')}
      >
        {t('entry.label')}
      </SidebarButton>
    </div>
  );
}
