import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { VerifiedBadge } from '#ui/people/VerifiedBadge.tsx';
import { useShell, useShellValue } from '../../kernel/ShellProvider.tsx';
import { isOwnProfile, openOwnProfile, type Person } from '../person.ts';
import { SidebarButton } from '../SidebarButton.tsx';

interface AccountRowProps {
  person: Person;
  compact: boolean;
  onLogout: () => void;
}

/** At the sidebar's foot: the way to one's own profile, to the settings, and out. */
export function AccountRow({ person, compact, onLogout }: AccountRowProps) {
  const { t } = useTranslation('navigation');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const isProfileOpen = useShellValue(
    shell => shell.navigation,
    place => isOwnProfile(place, person.userId),
  );
  const areSettingsOpen = useShellValue(
    shell => shell.overlays,
    ({ settings }) => settings !== null,
  );
  const { displayName: name, verified } = person;
  const card = (
    <SidebarButton
      data-nav-key="profile"
      className="shell-account-card"
      current={isProfileOpen}
      aria-label={tCommon('profile.openOwnAccessibleLabel', { name })}
      tooltip={compact ? name : undefined}
      start={
        <span className="global-user-card__avatar">
          <MemberAvatar {...person} size={36} imageAlt="" priority="eager" />
        </span>
      }
      end={verified && <VerifiedBadge {...verified} size="xs" />}
      onClick={() => shell.use(openOwnProfile)(shell)}
    >
      {name}
    </SidebarButton>
  );
  const stop = {
    'data-arrow-stop': true,
    'data-global-navigation-button': 'true',
    'data-tooltip-side': compact ? 'right' : 'top',
  };
  return (
    <div className="shell-account">
      {!compact && card}
      <IconButton
        {...stop}
        icon="settings"
        className={areSettingsOpen ? 'is-active' : ''}
        data-nav-key="settings"
        label={t('nav.settings.aria')}
        data-tooltip={t('nav.settings.label')}
        aria-current={areSettingsOpen ? 'page' : undefined}
        onClick={() => shell.overlays.openSettings('Account')}
      />
      <IconButton {...stop} icon="logout" label={t('sidebar.logout')} onClick={onLogout} />
      {compact && card}
    </div>
  );
}
