import { appearanceControls } from '#core/settings/appearanceControls.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import { ThemeToggle } from '#ui/choices/ThemeToggle.tsx';
import { Kbd } from '#ui/controls/Kbd.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { WindowButtons } from '../entrance/WindowButtons.tsx';
import { titleBarTools } from '../frame/framePlaces.ts';
import type { Person } from '../frame/person.ts';
import { useShell, useShellValue } from '../kernel/ShellProvider.tsx';
import { SlotPlace } from '../kernel/SlotPlace.tsx';
import { useShortcutLabel } from '../keyboard/useShortcutLabel.ts';
import { CompanionSwitch } from './CompanionSwitch.tsx';
import { ConnectionNotice } from './ConnectionNotice.tsx';
import { canChooseTheme, currentTheme } from './currentTheme.ts';
import { PresenceMenu } from './PresenceMenu.tsx';
import './WindowTitleBar.css';

interface WindowTitleBarProps {
  person: Person;
  /** The sidebar shows the brand already. */
  brandInSidebar?: boolean;
}

/** Its empty parts move the window. */
export function WindowTitleBar({ person, brandInSidebar = false }: WindowTitleBarProps) {
  const theme = useStoreValue(currentTheme);
  return (
    <header className="shell-title-bar">
      {!brandInSidebar && (
        <span className="shell-title-bar-brand">
          <BrandMark />
          Corvela
        </span>
      )}
      <SearchEntry />
      <i />
      <CompanionSwitch />
      <ConnectionNotice />
      <SlotPlace slot={titleBarTools} props={{}} broken={null} />
      {canChooseTheme() && <ThemeToggle compact theme={theme} onThemeChange={appearanceControls.setTheme} />}
      <PresenceMenu person={person} />
      <WindowButtons />
    </header>
  );
}

function SearchEntry() {
  const { t } = useTranslation('common');
  const { overlays } = useShell();
  const isOpen = useShellValue(
    shell => shell.overlays,
    ({ isPaletteOpen }) => isPaletteOpen,
  );
  return (
    <button
      type="button"
      className="shell-search titlebar-search"
      aria-label={t('search.placeholder')}
      aria-expanded={isOpen}
      onClick={overlays.openPalette}
    >
      <Icon name="search" size="sm" />
      <span>{t('search.placeholder')}</span>
      <Kbd className="titlebar-search-kbd">{useShortcutLabel('commandPalette')}</Kbd>
    </button>
  );
}
