import type { PlaceLink } from '../links/deepLink.ts';

type Nothing = Record<never, never>;

/**
 * What each view can be opened at. Whoever declares a view says it beside that, in their own file:
 * `declare module '#shell/navigation/places.ts' { interface Places { discovery: { readonly query?: string } } }`
 */
export interface Places {
  /** `unreachable` may well exist: nobody could be asked. What opens later over a page lies over `returnTo`. */
  notFound: {
    readonly unreachable?: Extract<PlaceLink, { type: 'profile' | 'publicAddress' }>;
    readonly returnTo?: Place;
  };
}

export type ViewName = keyof Places;

export type PlaceOf<Name extends ViewName> = { readonly view: Name } & Places[Name];

/** Where a person is: the view, and what it shows. */
export type Place = { [Name in ViewName]: PlaceOf<Name> }[ViewName];

/** Views that need no details go by their name alone. */
export type Destination = Place | PlainView;

export type PlainView = { [Name in ViewName]: Nothing extends Places[Name] ? Name : never }[ViewName];
