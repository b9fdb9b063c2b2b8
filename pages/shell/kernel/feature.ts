import type { ComponentType } from 'react';
import type { ReadableStore } from '#core/state/store.ts';
import type { PlaceOf } from '../navigation/places.ts';
import type { ViewName } from '../navigation/views.ts';
import type { Provision } from './service.ts';
import type { Shell } from './shell.ts';
import type { Addition } from './slot.ts';

/** Loads a component when it is first needed: `async () => (await import('./Inbox.tsx')).Inbox`. */
export type Load<Props = object> = () => Promise<ComponentType<Props>>;

/** While it is unknown people wait, so a stage becomes due when they have to do something about that. */
export type Standing = 'due' | 'passed' | 'unknown';

/** A screen that stands before the workspace until its question is answered, such as changed terms. */
export interface Stage {
  readonly name: string;
  /** Lower orders come first. */
  readonly order: number;
  readonly standing: ReadableStore<Standing>;
  /** Keeps the standing current from the start of the application until the answer is called. */
  readonly follow?: () => () => void;
  /** Once shown, a stage stays until it calls `onDone` or an earlier one is due, whatever its standing says meanwhile. */
  readonly load: Load<{ onDone(): void }>;
}

/** Ends what `start` began; signing out waits a moment for the promise. */
export type Stop = () => void | Promise<void>;

/** What one `<name>.feature.ts` brings to the application. */
export interface Feature {
  readonly name: string;
  /** A screen is given its place: `function LiveScreen({ replayId }: PlaceOf<'live'>)`. */
  readonly views?: { readonly [Name in ViewName]?: Load<PlaceOf<Name>> };
  readonly stages?: readonly Stage[];
  readonly provides?: readonly Provision[];
  readonly adds?: readonly Addition[];
  /** Runs when the workspace opens for a signed-in person. */
  start?(shell: Shell, userId: string): Stop | undefined;
}
