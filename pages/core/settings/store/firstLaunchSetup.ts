import { withAppearance } from '../document/withAppearance.ts';
import {
  type FirstLaunchSetupState,
  markSetupStateComplete,
  normalizeFirstLaunchSetupState,
  patchFirstLaunchSetupState,
  skipStepInSetupState,
} from '../firstLaunchState.ts';
import type { SettingsDocument } from '../settingsDocument.ts';
import type { SettingsService } from '../settingsService.ts';
import type { SettingsStore } from './settingsStore.ts';

type FirstLaunchOperations = Pick<
  SettingsService,
  Extract<keyof SettingsService, `${string}FirstLaunchSetup${string}`>
>;

/** The first setup belongs to the device: the account hears of its choices with the next change of a setting. */
export function createFirstLaunchSetup(store: SettingsStore): FirstLaunchOperations {
  const getSettings = () => store.read().document;

  function change(changes: Partial<SettingsDocument>): SettingsDocument {
    store.writeSettingsDocument(store.changeTo({ ...getSettings(), ...changes }));
    return getSettings();
  }

  return {
    getFirstLaunchSetupState: () => getSettings().firstLaunchSetup,
    updateFirstLaunchSetupState: changes =>
      change(withSetup(getSettings(), patchFirstLaunchSetupState(getSettings().firstLaunchSetup, changes))),
    skipFirstLaunchSetupStep: id =>
      change({ firstLaunchSetup: skipStepInSetupState(getSettings().firstLaunchSetup, id) }),
    completeFirstLaunchSetup() {
      const document = getSettings();
      if (document.firstLaunchSetupCompleted) return { ok: true, settings: document };
      const completed = store.changeTo(withSetup(document, markSetupStateComplete(document.firstLaunchSetup)));
      // Unless it is stored, the setup would come back at the next start: then it is not done yet.
      const ok = store.save(completed);
      if (ok) store.replace(completed);
      return { ok, settings: getSettings() };
    },
    resetFirstLaunchSetup() {
      const { language: locale, themeMode: theme } = getSettings().appearanceSettings;
      const firstLaunchSetup = normalizeFirstLaunchSetupState(undefined, { completed: false, locale, theme });
      return change({ firstLaunchSetup, firstLaunchSetupCompleted: false });
    },
  };
}

/** What is chosen in the setup holds for the whole application. */
function withSetup(document: SettingsDocument, firstLaunchSetup: FirstLaunchSetupState): SettingsDocument {
  const { completed, theme, locale } = firstLaunchSetup;
  return withAppearance(
    { ...document, firstLaunchSetup, firstLaunchSetupCompleted: completed },
    { themeMode: theme, language: locale, languageMode: 'manual' },
  );
}
