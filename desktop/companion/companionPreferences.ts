/*
 * Turns whatever was stored into complete, frozen preferences, replacing each unusable field on
 * its own instead of refusing the whole. The same reading of a shortcut serves two purposes:
 * `safePreferences` falls back to the default key where it fails, while `checkShortcuts` throws.
 * The default shortcuts also define which shortcut names exist and their order.
 */
import type { CompanionPreferences } from '../contract/exchanges/companionExchanges.ts';
import { isBoolean, isOneOf, isRecord, isText } from '../contract/exchanges/reader.ts';

const defaultShortcuts = Object.freeze({
  toggleMode: 'CommandOrControl+Shift+C',
  quickReply: 'CommandOrControl+Shift+Y',
  muteToggle: 'CommandOrControl+Shift+M',
});

export type ShortcutName = keyof typeof defaultShortcuts;

/** Whether the person has chosen this key, and so taken it from all other programs knowingly. */
export const isOwnShortcut = (name: ShortcutName, accelerator: string): boolean =>
  accelerator.toLowerCase() !== defaultShortcuts[name].toLowerCase();

/**
 * The order of the defaults is also the order in which keys are registered and compared.
 */
export const shortcutNames = Object.keys(defaultShortcuts) as ShortcutName[];

/**
 * Tests the shape only; whether a key can really be had shows when it is registered.
 */
const accelerator = /^[\w+-]{1,80}$/;
/**
 * Lower case only, since names are lowered before the test, and at most 120 characters.
 */
const processName = /^[a-z\d][a-z\d ._-]{0,119}$/;
const mostProcesses = 25;

const isTheme = isOneOf('light', 'dark', 'system');
const isEdge = isOneOf('left', 'right', 'top', 'bottom');
const isPolicy = isOneOf('direct-messages', 'room-messages', 'mute');

/** Complete preferences, whatever is given. */
export function safePreferences(value: unknown): CompanionPreferences {
  // Anything but a record counts as empty, which yields the defaults throughout.
  const given = isRecord(value) ? value : {};
  const flag = (name: string, otherwise: boolean) => {
    const chosen = given[name];
    return isBoolean(chosen) ? chosen : otherwise;
  };
  // Detection needs both flags to be exactly true. A stored `gamingAutoDetect` without the
  // explicit one reads as off.
  const gamingAutoDetectionExplicit = given.gamingAutoDetectionExplicit === true;
  // Built field by field, so unknown keys are dropped. It is frozen, so a change needs a new
  // object.
  return Object.freeze({
    version: 1,
    startupMode: given.startupMode === 'companion' ? 'companion' : 'main',
    alwaysOnTop: flag('alwaysOnTop', false),
    compactDensity: flag('compactDensity', false),
    closeToTray: flag('closeToTray', true),
    showNotifications: flag('showNotifications', true),
    theme: isTheme(given.theme) ? given.theme : 'system',
    windowOpacity: safeOpacity(given.windowOpacity),
    dockEdge: isEdge(given.dockEdge) ? given.dockEdge : 'right',
    smartCollapse: flag('smartCollapse', true),
    dockAutoHide: flag('dockAutoHide', false),
    gamingAutoDetect: given.gamingAutoDetect === true && gamingAutoDetectionExplicit,
    gamingAutoDetectionExplicit,
    gamingProcessNames: safeProcessNames(given.gamingProcessNames),
    gamingNotificationPolicy: isPolicy(given.gamingNotificationPolicy)
      ? given.gamingNotificationPolicy
      : 'direct-messages',
    shortcuts: safeShortcuts(given.shortcuts),
  });
}

/** In older files 0.92 means that nobody chose. */
function safeOpacity(value: unknown): number {
  // Compared before rounding: exactly 0.92 becomes 1, while 0.923 is taken as a choice and becomes
  // 0.92.
  if (typeof value !== 'number' || !Number.isFinite(value) || value === 0.92) return 1;
  // Two decimals, between 0.85 and 1, so 0.5 reads as 0.85.
  return Math.max(0.85, Math.min(1, Math.round(value * 100) / 100));
}

function safeProcessNames(value: unknown): readonly string[] {
  const names = Array.isArray(value) ? value.map(normalizeGameProcessName) : [];
  // The cut to 25 comes last, so invalid and repeated names don't use up places.
  return Object.freeze([...new Set(names.filter(name => name !== null))].slice(0, mostProcesses));
}

/**
 * Trims first, because the ending is only found at the very end of the text: ` Game.EXE ` becomes
 * `game`. What isn't text becomes empty, fails the pattern and gives null.
 */
export function normalizeGameProcessName(value: unknown): string | null {
  const name = isText(value)
    ? value
        .trim()
        .replace(/\.exe$/i, '')
        .toLowerCase()
    : '';
  return processName.test(name) ? name : null;
}

function safeShortcuts(value: unknown): CompanionPreferences['shortcuts'] {
  const given = isRecord(value) ? value : {};
  // One bad key costs only itself: with `!` for `quickReply`, that one gets its default and a
  // valid `toggleMode` stays. Two equal keys are not noticed here.
  const entries = shortcutNames.map(name => [name, readAccelerator(given[name]) ?? defaultShortcuts[name]]);
  return Object.freeze(Object.fromEntries(entries));
}

const readAccelerator = (value: unknown): string | null =>
  isText(value) && accelerator.test(value.trim()) ? value.trim() : null;

/** Shortcuts that are asked for have to be right; only stored ones are mended silently. */
export function checkShortcuts(patch: Record<string, unknown>) {
  const { shortcuts } = patch;
  if (!isRecord(shortcuts)) return;
  for (const name of shortcutNames) {
    // A name that is left out passes, but one present with null or undefined fails.
    if (Object.hasOwn(shortcuts, name) && !readAccelerator(shortcuts[name]))
      throw new Error('Shortcut format is invalid. Use values such as CommandOrControl+Shift+C.');
  }
}
