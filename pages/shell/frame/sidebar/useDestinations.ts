import { useMemo } from 'react';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '../../kernel/ShellProvider.tsx';
import { listNavigationDestinations, type NavigationDestination } from '../../navigation/destinations.ts';

/** The destinations under the names that the frame gives them. */
export function useDestinations(): readonly NavigationDestination[] {
  const { t } = useTranslation('navigation');
  const { t: tFeed } = useTranslation('feed');
  const shell = useShell();
  const flags = useStoreValue(featureFlagService, ({ flags }) => flags);
  const switches = useStoreValue(emergencyKillSwitches, ({ switches }) => switches);
  // biome-ignore lint/correctness/useExhaustiveDependencies: flags and switches decide what is listed
  return useMemo(() => {
    const names: Partial<Record<NavigationDestination['key'], string>> = {
      feed: tFeed('prototype.home'),
      dm: tFeed('prototype.messages'),
      live: tFeed('prototype.streams'),
    };
    return listNavigationDestinations(t, shell).map(destination => {
      const label = names[destination.key] ?? destination.label;
      // Whoever speaks to their computer says what they see.
      const isSaid = listWords(destination.ariaLabel).includes(listWords(label));
      return { ...destination, label, ariaLabel: isSaid ? destination.ariaLabel : label };
    });
  }, [t, tFeed, shell, flags, switches]);
}

/** Each between blanks, so that only whole words are found: "Direktnachrichten" doesn't say "Nachrichten". */
const listWords = (text: string) =>
  ` ${text
    .toLowerCase()
    .match(/[\p{L}\p{M}\p{N}]+/gu)
    ?.join(' ')} `;
