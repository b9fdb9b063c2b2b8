import type { ReadableStore } from '#core/state/store.ts';
import { devicePreferencePersistence } from '#core/storage/devicePreferencePersistence.ts';
import { localPageStorage, type PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { LogSentence } from '#core/values/serviceResult.ts';
import { isChoosable, parseCombination, readCombination, showCombination } from './keyCombination.ts';

const defaults = [
  ['commandPalette', 'Ctrl + K', 'Command Palette', 'Open quick navigation and commands.'],
  ['previousChannel', 'Alt + Up', 'Previous channel', 'Move to the previous visible channel.'],
  ['nextChannel', 'Alt + Down', 'Next channel', 'Move to the next visible channel.'],
  ['voiceMute', 'Ctrl + Shift + M', 'Mute / unmute microphone', 'Toggle your microphone while connected to voice.'],
  ['voiceDeafen', 'Ctrl + Shift + D', 'Deafen / undeafen', 'Toggle incoming voice audio while connected.'],
  ['lockApp', 'Ctrl + Shift + L', 'Lock app', 'Hide sensitive content without ending the session.'],
  ['escape', 'Escape', 'Close top overlay', 'Close the topmost dialog, menu, or popover.'],
] as const;

export type ShortcutAction = (typeof defaults)[number][0];

interface ShortcutBinding {
  readonly action: ShortcutAction;
  readonly actionLabel: string;
  readonly description: string;
  /** The keys as people see them. */
  readonly label: string;
  /** Everybody has to be able to close what is open. */
  readonly configurable: boolean;
}

export type ShortcutUpdateResult =
  | { readonly ok: true; readonly bindings: readonly ShortcutBinding[] }
  | {
      readonly ok: false;
      readonly reason: 'INVALID' | 'OS_RESERVED' | 'CONFLICT' | 'STORAGE_UNAVAILABLE';
      readonly message: LogSentence;
    };

/** The shortcuts of this window. The person may change them for this device; a change in another window counts too. */
export interface ShortcutService extends ReadableStore<readonly ShortcutBinding[]> {
  matchesEvent(action: ShortcutAction, event: KeyboardEvent): boolean;
  /** For somebody who presses what they want to have; null while it can't be a shortcut. */
  bindingFromKeyboardEvent(event: KeyboardEvent): string | null;
  updateBinding(action: ShortcutAction, label: string): ShortcutUpdateResult;
  resetDefaults(): ShortcutUpdateResult;
  /** Whether typing there writes. */
  isEditableTarget(target: EventTarget | null): boolean;
}

const storageKey = 'zuvan:keyboard-shortcuts:v1';
const changed = 'zuvan:shortcuts-changed';

/** Taken by the operating system or by the window itself. */
const reserved = new Set([
  'Alt+F4',
  'Alt+Tab',
  'Alt+Escape',
  'Control+Alt+Delete',
  'Control+F4',
  'Control+N',
  'Control+Q',
  'Control+R',
  'Control+T',
  'Control+W',
  'Control+Escape',
  'Control+Shift+I',
  'Control+Shift+J',
  'Control+Shift+R',
  'Control+Shift+Escape',
  'Meta+D',
  'Meta+E',
  'Meta+L',
  'Meta+M',
  'Meta+N',
  'Meta+Q',
  'Meta+Space',
  'Meta+Tab',
  'Meta+W',
]);

const defaultBindings: readonly ShortcutBinding[] = defaults.map(([action, label, actionLabel, description]) => ({
  action,
  actionLabel,
  description,
  label,
  configurable: action !== 'escape',
}));

function readBindings(stored: unknown): readonly ShortcutBinding[] {
  if (!isRecord(stored)) return defaultBindings;
  return defaultBindings.map(binding => {
    const label = stored[binding.action];
    const combination = typeof label === 'string' ? parseCombination(label) : '';
    const isUsable = binding.configurable && combination && !reserved.has(combination);
    return isUsable ? { ...binding, label: showCombination(combination) } : binding;
  });
}

const refuse = (reason: (ShortcutUpdateResult & { ok: false })['reason'], message: string) =>
  ({ ok: false, reason, message }) as const;

export function createShortcutService(storage: PageStorage = localPageStorage): ShortcutService {
  let known: { text: string | null; bindings: readonly ShortcutBinding[] } | undefined;

  function getSnapshot(): readonly ShortcutBinding[] {
    const text = storage.read(storageKey);
    if (known?.text !== text) known = { text, bindings: readBindings(storage.readJson(storageKey)) };
    return known.bindings;
  }
  const find = (action: ShortcutAction) => getSnapshot().find(binding => binding.action === action);

  function store(bindings: readonly ShortcutBinding[]): ShortcutUpdateResult {
    const labels = Object.fromEntries(bindings.map(({ action, label }) => [action, label]));
    if (!storage.writeJson(storageKey, labels)) {
      devicePreferencePersistence.reportPreferenceWriteFailure(storageKey);
      return refuse(
        'STORAGE_UNAVAILABLE',
        'The shortcut could not be saved on this desktop. Try again after making local storage available.',
      );
    }
    dispatchEvent(new CustomEvent(changed));
    return { ok: true, bindings: getSnapshot() };
  }

  return {
    getSnapshot,
    subscribe(listener) {
      const tell = () => listener(getSnapshot());
      addEventListener(changed, tell);
      addEventListener('storage', tell);
      return () => {
        removeEventListener(changed, tell);
        removeEventListener('storage', tell);
      };
    },

    matchesEvent: (action, event) => parseCombination(find(action)?.label ?? '') === readCombination(event),

    bindingFromKeyboardEvent(event) {
      const combination = readCombination(event);
      return isChoosable(combination) ? showCombination(combination) : null;
    },

    updateBinding(action, label) {
      if (!find(action)?.configurable) return refuse('INVALID', 'This safety shortcut cannot be changed.');
      const combination = parseCombination(label);
      if (!combination.includes('+')) return refuse('INVALID', 'Use Ctrl, Cmd, or Alt with another key.');
      if (reserved.has(combination)) {
        return refuse('OS_RESERVED', 'That shortcut is reserved by the operating system or desktop runtime.');
      }
      const bindings = getSnapshot();
      const rival = bindings.find(other => other.action !== action && parseCombination(other.label) === combination);
      if (rival) return refuse('CONFLICT', `Already assigned to ${rival.actionLabel}.`);
      const next = { label: showCombination(combination) };
      return store(bindings.map(binding => (binding.action === action ? { ...binding, ...next } : binding)));
    },

    resetDefaults: () => store(defaultBindings),

    isEditableTarget: target =>
      target instanceof HTMLElement &&
      (target.isContentEditable || ['INPUT', 'TEXTAREA', 'SELECT'].includes(target.tagName)),
  };
}

export const shortcutService = createShortcutService();
