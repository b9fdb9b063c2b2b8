import type { NavigationDestinationKey } from '#core/config/releaseGates.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { Shell } from '../kernel/shell.ts';
import { systemText } from '../notices/systemText.ts';
import { findEntry } from './destinations.ts';
import type { PlainView } from './places.ts';

/** Opens what the navigation, the settings and the palette offer. */
export async function openDestination(shell: Shell, key: NavigationDestinationKey): Promise<void> {
  const [entry, view] = findEntry(shell, key) ?? [];
  if (entry?.open) await entry.open(shell);
  // Who declares an entry that needs more than its view says how to open it.
  else if (view) await shell.navigation.open(view.name as PlainView);
  else if (await shell.navigation.open('mentionFeed')) pushToast(systemText('system.unsupportedDestination'));
}
