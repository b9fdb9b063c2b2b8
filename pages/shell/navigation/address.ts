import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { inspectPublicIdentifier } from '#core/identifiers/publicIdentifier.ts';
import type { FeatureSet } from '../kernel/featureSet.ts';
import type { Shell } from '../kernel/shell.ts';
import { isSignInLink, type PlaceLink } from '../links/deepLink.ts';
import { parseDeepLink } from '../links/parseDeepLink.ts';
import type { Place } from './places.ts';

/** Null when the address in sight should stay. */
export function writeAddress(place: Place, shell: Shell): string | null {
  const { address, route } = shell.features.views.get(place.view) ?? {};
  const own = address?.(place, shell);
  if (own !== undefined || !route) return own ?? null;
  const [path, ...names] = route;
  const details = Object.entries(place).filter(([name]) => names.includes(name));
  const query = new URLSearchParams(details.map(([name, value]) => [name, String(value)]));
  return query.size ? `${path}?${query}` : path;
}

/** Tells once of each change: the place and what its address tells besides, as a selection, change together. */
export function watchAddress(shell: Shell, onChange: () => void): () => void {
  const told = [...shell.features.views.values()].flatMap(view => view.addressFollows?.(shell) ?? []);
  let isScheduled = false;
  let isOver = false;
  function tell(): void {
    isScheduled = false;
    if (!isOver) onChange();
  }
  function schedule(): void {
    if (!isScheduled) queueMicrotask(tell);
    isScheduled = true;
  }
  const stops = [shell.navigation, ...new Set(told)].map(store => store.subscribe(schedule));
  return () => {
    isOver = true;
    for (const stop of stops) stop();
  };
}

/** The place or the link that an address stands for. Null for none, such as the bare start page. */
export function readAddress(written: string, { views }: FeatureSet): Place | PlaceLink | null {
  const { pathname, searchParams } = new URL(written, serviceWebOrigin);
  for (const { name: view, route: [path, ...names] = [] } of views.values()) {
    if (path !== pathname) continue;
    const details = [...searchParams].filter(([name]) => names.includes(name));
    return { view, ...Object.fromEntries(details.map(([name, value]) => [name, value === 'true' || value])) } as Place;
  }
  for (const link of [serviceWebOrigin + written, `zuvan:/${written}`]) {
    const result = parseDeepLink(link);
    if (result.ok && !isSignInLink(result.action)) return result.action;
  }
  return null;
}

/** What an installed application's window was opened for. */
export function readWindowPlace(query: URLSearchParams): Place | null {
  if (query.get('zuvan-view') === 'admin') return { view: 'adminPanel' };
  const { valid, normalized } = inspectPublicIdentifier(query.get('zuvan-profile') ?? '');
  const tab = query.get('tab');
  return valid ? { view: 'profile', username: normalized, ...(tab && { tab }) } : null;
}
