import type { UiLanguageCode } from '#contract/languages.ts';
import { appearanceControls } from '#core/settings/appearanceControls.ts';
import type { ResolvedTheme } from '#core/settings/themeService.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { canChooseTheme } from '../../chrome/currentTheme.ts';
import { quickLock } from '../../gates/quickLock.ts';
import type { Shell } from '../../kernel/shell.ts';
import { listNavigationDestinations } from '../../navigation/destinations.ts';
import { createCommunityDialog } from '../../navigation/navigationServices.ts';
import { openDestination } from '../../navigation/openDestination.ts';
import type { PaletteResult } from '../paletteSources.ts';
import { paletteCopyFor } from './paletteCopy.ts';

interface Surroundings {
  locale: UiLanguageCode;
  t: Translator<'navigation'>;
  theme: ResolvedTheme;
  lockKeys: string;
}

/** What can be reached or done at any time. */
export function listCommands(shell: Shell, { locale, t, theme, lockKeys }: Surroundings): PaletteResult[] {
  const copy = paletteCopyFor(locale);
  const named: Partial<Record<string, readonly [label: string, detail: string]>> = {
    feed: [copy.openFeed, copy.feedDetail],
    dm: [copy.openMessages, copy.messagesDetail],
    // People look for what stands above it there.
    bookmarks: [t('nav.bookmarks.aria'), createTranslator('feed', locale)('prototype.saved')],
  };
  const command = (id: string, group: string, icon: IconName, label: string, detail: string, run: () => unknown) => ({
    id,
    group,
    label,
    detail,
    start: <Icon name={icon} size={18} />,
    run: () => void run(),
  });

  const destinations = listNavigationDestinations(t, shell)
    .filter(({ isAvailable }) => isAvailable?.(shell).getSnapshot() !== false)
    .map(({ key, icon, ariaLabel }) => {
      const [label, detail] = named[key] ?? [ariaLabel, ''];
      return command(`open-${key}`, 'Navigation', icon, label, detail, () => openDestination(shell, key));
    });
  const friends = command('open-friends', 'Navigation', 'users', copy.openFriends, copy.friendsDetail, () =>
    shell.navigation.open('friends'),
  );
  const next = theme === 'dark' ? 'light' : 'dark';
  const dialog = shell.use(createCommunityDialog);
  return [
    ...(shell.features.screenOf('friends') ? destinations.toSpliced(2, 0, friends) : destinations),
    ...(canChooseTheme()
      ? [
          command(
            'toggle-theme',
            'Commands',
            next === 'dark' ? 'moon' : 'sun',
            copy.toggleTheme,
            next === 'dark' ? copy.switchDark : copy.switchLight,
            () => appearanceControls.setTheme(next),
          ),
        ]
      : []),
    command('lock-app', 'Commands', 'lock', copy.lockApp, lockKeys, shell.use(quickLock).lock),
    ...(dialog
      ? [
          command('create-community', 'Actions', 'plus', copy.createCommunity, copy.createCommunityDetail, () =>
            shell.dialogs.open(dialog, {}),
          ),
        ]
      : []),
  ];
}
