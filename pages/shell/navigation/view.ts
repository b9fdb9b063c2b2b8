import type { ComponentType, ReactNode } from 'react';
import type { NavigationDestinationKey } from '#core/config/releaseGates.ts';
import type { FeatureFlagKey } from '#core/flags/featureFlagKeys.ts';
import type { ReadableStore } from '#core/state/store.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import type { Load } from '../kernel/feature.ts';
import type { Shell } from '../kernel/shell.ts';
import type { Place, PlaceOf, Places, ViewName } from './places.ts';

/** The way to a view that is offered everywhere in the window. Its words stand in the catalogue `navigation`. */
export interface NavigationEntry {
  readonly key: NavigationDestinationKey;
  /** Lower orders come first. */
  readonly order: number;
  readonly icon: IconName;
  readonly section: 'primary' | 'utility';
  /** With it the service's operators can take the view away. */
  readonly flag?: FeatureFlagKey;
  /** A count, or a word for what goes on there. Zero shows nothing. */
  badge?(shell: Shell): ReadableStore<number | 'live'>;
  /** Without it the view can always be opened. */
  isAvailable?(shell: Shell): ReadableStore<boolean>;
  /** For views that need to know at what to open. */
  open?(shell: Shell): unknown;
}

interface ViewParts<Name extends ViewName> {
  /** Given its place: `function LiveHost({ replayId }: PlaceOf<'live'>)`. Without it the view isn't there yet. */
  readonly load?: Load<PlaceOf<Name>>;
  /** In a browser: the path, and which details stand in its query. */
  readonly route?: readonly [path: string, ...details: (keyof Places[Name] & string)[]];
  /** Instead of the route, for places that have an address of their own which links know as well. */
  address?(place: PlaceOf<Name>, shell: Shell): string | undefined;
  /** What its address tells of besides the place. */
  addressFollows?(shell: Shell): ReadableStore<unknown>;
  /** What its query tells is only how the place looks: going through that is no step on the way back. */
  readonly isOneStep?: true;
  /** What lies around the screen, and stays when another view with the same frame opens. A sheet, unless given. */
  readonly frame?: ComponentType<{ children: ReactNode }>;
  /** Brings its own navigation: no sidebar, nothing above the content, and no frame. */
  readonly isPanel?: true;
  /** A panel that draws the title bar as well, with the window's buttons. */
  readonly bringsTitleBar?: true;
  readonly entry?: NavigationEntry;
  /** The entry under which people find it, where that belongs to another view. */
  readonly within?: NavigationDestinationKey;
}

/** Something that can fill the window beside the navigation, with all that has to be said about it. */
export interface View extends Omit<ViewParts<ViewName>, 'load' | 'route' | 'address'> {
  readonly name: ViewName;
  readonly load?: Load<Place>;
  readonly route?: readonly [path: string, ...details: string[]];
  address?(place: Place, shell: Shell): string | undefined;
}

export const view = <Name extends ViewName>(name: Name, parts: ViewParts<Name>): View =>
  ({ name, ...parts }) as unknown as View;
