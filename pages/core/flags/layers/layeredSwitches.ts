import { loggingService } from '../../logging/loggingService.ts';
import { createListeners } from '../../state/listeners.ts';
import { isRecord } from '../../values/isRecord.ts';
import { keysOf } from '../../values/keysOf.ts';
import type { FlagSource } from '../featureFlagService.ts';

interface SwitchValues<Key extends string> {
  readonly values: Readonly<Record<Key, boolean>>;
  readonly sources: Readonly<Record<Key, FlagSource>>;
  readonly updatedAt: string;
}

interface LayerOptions<Key extends string, Snapshot> {
  /** What log entries call a switch. */
  noun: string;
  channel: string;
  defaults: Readonly<Record<Key, boolean>>;
  isProduction: boolean;
  toSnapshot(values: SwitchValues<Key>): Snapshot;
}

const words: Readonly<Record<string, boolean>> = {
  '1': true,
  true: true,
  on: true,
  enabled: true,
  yes: true,
  '0': false,
  false: false,
  off: false,
  disabled: false,
  no: false,
};

/** Switches whose defaults the service's operators can overrule, and outside production the running page too. */
export function createLayeredSwitches<Key extends string, Snapshot>(options: LayerOptions<Key, Snapshot>) {
  const { noun, channel, defaults, isProduction, toSnapshot } = options;
  const listeners = createListeners<Snapshot>();
  let remote: Partial<Record<Key, boolean>> = {};
  let runtime: Partial<Record<Key, boolean>> = {};

  const isKey = (key: string): key is Key => Object.hasOwn(defaults, key);
  const isOn = (key: Key): boolean => (runtime[key] ?? remote[key] ?? defaults[key]) === true;
  const sourceOf = (key: Key): FlagSource => (key in runtime ? 'runtime' : key in remote ? 'remote' : 'defaults');

  function getSnapshot(): Snapshot {
    const keys = keysOf(defaults);
    const sources = Object.fromEntries(keys.map(key => [key, sourceOf(key)])) as Record<Key, FlagSource>;
    return toSnapshot({
      values: Object.freeze({ ...defaults, ...remote, ...runtime }),
      sources: Object.freeze(sources),
      updatedAt: new Date().toISOString(),
    });
  }

  function tell(): Snapshot {
    const snapshot = getSnapshot();
    listeners.tell(snapshot);
    return snapshot;
  }

  function sanitize(value: unknown, source: string): Partial<Record<Key, boolean>> {
    const kept: Partial<Record<Key, boolean>> = {};
    for (const [key, given] of Object.entries(isRecord(value) ? value : {})) {
      const state = typeof given === 'string' ? words[given.trim().toLowerCase()] : given;
      if (!isKey(key)) loggingService.logWarn(`Ignoring unknown ${noun} key`, { key, source }, channel);
      else if (typeof state === 'boolean') kept[key] = state;
      else loggingService.logWarn(`Ignoring invalid ${noun} value`, { key, source }, channel);
    }
    return kept;
  }

  return {
    isOn,
    sourceOf,
    getSnapshot,
    subscribe: listeners.add,
    sanitize,
    /** Replaces all remote values: what the new ones don't name returns to its default. */
    applyRemote(values: unknown): Snapshot {
      remote = sanitize(values, 'remote');
      return tell();
    },
    override(key: Key, state: boolean): Snapshot {
      if (isProduction) {
        loggingService.logWarn(`Runtime ${noun} override ignored in production`, { key }, channel);
        return getSnapshot();
      }
      runtime = { ...runtime, [key]: state };
      return tell();
    },
    clearOverrides(): Snapshot {
      runtime = {};
      return tell();
    },
  };
}
