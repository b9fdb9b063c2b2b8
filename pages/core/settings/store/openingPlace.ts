import { browserStorage, sessionPageStorage } from '../../storage/pageStorage.ts';
import { SETTINGS_SECTIONS, type SettingsSection } from '../settingsSections.ts';
import type { SettingsFocus } from '../settingsService.ts';

const sectionKey = 'zuvan:settings:initial-section';
const focusKey = 'zuvan:settings:initial-focus';

/** Where the settings screens open next. Each request holds for one opening. */
export const openingPlace = {
  requestInitialSection: (section: SettingsSection): boolean => request(sectionKey, section),
  consumeInitialSection(): SettingsSection {
    const requested = consume(sectionKey);
    const section = SETTINGS_SECTIONS.find(section => section === requested) ?? 'Appearance';
    return section === 'Admin Operations' ? 'Account' : section;
  },
  requestInitialFocus: (focus: SettingsFocus): boolean => request(focusKey, focus),
  consumeInitialFocus(): SettingsFocus | null {
    const requested = consume(focusKey);
    return requested === 'voice-microphone' || requested === 'voice-output' ? requested : null;
  },
};

/** Without a session storage nothing can go wrong either: the screens open at their first place. */
const request = (key: string, place: string) =>
  !browserStorage('sessionStorage') || sessionPageStorage.write(key, place);

function consume(key: string): string | null {
  const place = sessionPageStorage.read(key);
  sessionPageStorage.remove(key);
  return place;
}
