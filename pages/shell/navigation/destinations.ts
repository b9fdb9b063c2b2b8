import { isNavigationDestinationEnabled, type NavigationDestinationKey } from '#core/config/releaseGates.ts';
import { isOffered } from '#core/flags/isOffered.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import type { FeatureSet } from '../kernel/featureSet.ts';
import { service } from '../kernel/service.ts';
import type { Shell } from '../kernel/shell.ts';
import type { ViewName } from './places.ts';
import type { NavigationEntry, View } from './view.ts';

/** A place that is offered everywhere in the window. */
export interface NavigationDestination extends NavigationEntry {
  readonly label: string;
  readonly ariaLabel: string;
  readonly unavailableReason: string | undefined;
  /** Says more than the label where there is no room for that. */
  readonly tooltip: string | undefined;
}

/** Provided by the clips: whether this environment has them. */
export const clipsAvailable = service('clipsAvailable', () => false);

/** They lie over every view. */
const settings: NavigationEntry = {
  key: 'settings',
  order: 110,
  icon: 'settings',
  section: 'utility',
  open: ({ overlays }) => overlays.openSettings(),
};

type Features = Pick<Shell, 'features' | 'use'>;

/** What this release has, by the views that it leads to. */
function listEntries({ features, use }: Features): (readonly [entry: NavigationEntry, view?: View])[] {
  const led = [...features.views.values()].flatMap(view => (view.entry ? [[view.entry, view] as const] : []));
  const isHere = ({ key, flag }: NavigationEntry) =>
    isNavigationDestinationEnabled(key) && (!flag || isOffered(flag)) && (key !== 'clips' || use(clipsAvailable)());
  return [...led.filter(([entry]) => isHere(entry)), [settings]];
}

export const findEntry = (shell: Features, key: NavigationDestinationKey) =>
  listEntries(shell).find(([entry]) => entry.key === key);

/** A place whose feature is missing isn't offered. */
export function isDestinationThere(shell: Features, key: NavigationDestinationKey): boolean {
  const [entry, view] = findEntry(shell, key) ?? [];
  return entry !== undefined && (!view || view.load !== undefined);
}

/** What is offered, in the words of the person's language. */
export const listNavigationDestinations = (t: Translator<'navigation'>, shell: Features): NavigationDestination[] =>
  listEntries(shell)
    .map(([entry]) => entry)
    .filter(({ key }) => isDestinationThere(shell, key))
    .sort((one, other) => one.order - other.order)
    .map(entry => ({
      ...entry,
      label: t(`nav.${entry.key}.label`),
      ariaLabel: t(`nav.${entry.key}.aria`),
      unavailableReason:
        entry.key === 'radio' || entry.key === 'podcasts' ? t(`nav.${entry.key}.unavailable`) : undefined,
      tooltip: entry.key === 'live' ? t('nav.live.tooltip') : undefined,
    }));

/** Null for views that no destination leads to. */
export function destinationForView({ views }: FeatureSet, name: ViewName): NavigationDestinationKey | null {
  const { entry, within = entry?.key } = views.get(name) ?? {};
  return within && isNavigationDestinationEnabled(within) ? within : null;
}
