import type { Place, ViewName } from '../navigation/places.ts';
import type { View } from '../navigation/view.ts';
import type { Feature, Load } from './feature.ts';
import type { Kept } from './kept.ts';
import type { Service } from './service.ts';
import type { Slot } from './slot.ts';

/** All features of the application, joined. */
export interface FeatureSet {
  readonly features: readonly Feature[];
  readonly views: ReadonlyMap<ViewName, View>;
  /** Takes a place of that view. Undefined for what isn't there yet. */
  screenOf(view: ViewName): Load<Place> | undefined;
  entriesOf<Entry>(slot: Slot<Entry>): readonly Entry[];
  /** What a feature provides, or the service's own answer for its absence. */
  use<Face>(service: Service<Face>): Face;
  provides(what: Service<unknown> | Kept<unknown>): boolean;
}

/** Two features that claim the same view, service or name are a mistake that no user should meet: it raises. */
export function joinFeatures(features: readonly Feature[]): FeatureSet {
  const owners = new Map<string, string>();
  const claim = (thing: string, feature: Feature) => {
    const owner = owners.get(thing);
    if (owner !== undefined) throw new Error(`${thing} is claimed by the features "${owner}" and "${feature.name}".`);
    owners.set(thing, feature.name);
  };
  const views = new Map<ViewName, View>();
  const faces = new Map<Service<unknown> | Kept<unknown>, unknown>();
  for (const feature of features) {
    claim(`The name "${feature.name}"`, feature);
    for (const view of feature.shows ?? []) {
      claim(`The view "${view.name}"`, feature);
      views.set(view.name, view);
    }
    for (const { service, face } of feature.provides ?? []) {
      claim(`The service "${service.name}"`, feature);
      faces.set(service, face);
    }
  }
  const additions = features.flatMap(feature => feature.adds ?? []).sort((a, b) => a.order - b.order);
  const entries = Map.groupBy(additions, addition => addition.slot);
  const lists = new Map([...entries].map(([slot, found]) => [slot, found.map(addition => addition.entry)]));
  const none: never[] = [];

  return {
    features,
    views,
    screenOf: view => views.get(view)?.load,
    entriesOf: <Entry>(slot: Slot<Entry>) => (lists.get(slot) ?? none) as Entry[],
    use: <Face>(service: Service<Face>) => (faces.has(service) ? (faces.get(service) as Face) : service.absent),
    provides: service => faces.has(service),
  };
}
