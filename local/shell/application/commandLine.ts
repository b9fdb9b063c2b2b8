import type { CommandLine } from 'electron';
import { nameGaps } from '../namedGaps.ts';

const switches = new Map<string, string>();

/** Lists such as `disable-features` gather values; Chromium itself would only take the last switch of a name. */
const lists = new Set(['enable-features', 'disable-features']);

export const commandLine = nameGaps('app.commandLine', {
  appendSwitch(name: string, value = '') {
    const before = switches.get(name);
    switches.set(name, before && lists.has(name) ? `${before},${value}` : value);
  },
} satisfies Partial<CommandLine>);

export const chromiumSwitches = () =>
  [...switches].map(([name, value]) => (value ? `--${name}=${value}` : `--${name}`));
