import type { ComponentType } from 'react';
import type { View } from '../navigation/view.ts';
import type { Kept } from './kept.ts';
import type { Provision } from './service.ts';
import type { Shell } from './shell.ts';
import type { Addition } from './slot.ts';

/** Loads a component when it is first needed: `async () => (await import('./Inbox.tsx')).Inbox`. */
export type Load<Props = object> = () => Promise<ComponentType<Props>>;

/** Ends what `start` began; signing out waits a moment for the promise. */
export type Stop = () => void | Promise<void>;

/** What one `<name>.feature.ts` brings to the application. */
export interface Feature {
  readonly name: string;
  readonly shows?: readonly View[];
  readonly provides?: readonly Provision[];
  readonly adds?: readonly Addition[];
  /** What has to know of things while its screens are closed. It starts before any feature does. */
  readonly keeps?: readonly Kept<{ start(): Stop | undefined }>[];
  /** Runs when the workspace opens for a signed-in person. */
  start?(shell: Shell): Stop | undefined;
}
