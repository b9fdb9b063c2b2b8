import type { SettingsTextKey } from '#core/settings/settingsI18n.ts';
import type { SettingsSection } from '#core/settings/settingsSections.ts';
import type { Load } from '#shell/kernel/feature.ts';
import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';
import type { IconName } from '#ui/icons/drawings.ts';

/** One section of the settings. Its name and the sentence about it stand above the page. */
export interface SettingsPage {
  readonly section: SettingsSection;
  readonly icon: IconName;
  readonly description?: Extract<SettingsTextKey, `${string}.description` | 'account.summaryDescription'>;
  readonly load: Load;
}

/** Each section has its own place in the settings, whatever the order here. */
export const settingsPages = slot<SettingsPage>('settingsPages');

/** What somebody else adds at the end of a section: one or more `<section>` with its heading. */
export const settingsPieces = slot<Piece & Pick<SettingsPage, 'section'>>('settingsPieces');
