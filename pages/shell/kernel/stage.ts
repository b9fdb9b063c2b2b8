import type { ReadableStore } from '#core/state/store.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import type { Load } from './feature.ts';

/** While it is unknown people wait, so a stage becomes due when they have to do something about that. */
export type Standing = 'due' | 'passed' | 'unknown';

/**
 * A screen that stands before the workspace until its question is answered, such as changed terms. It joins the
 * application by a `<name>.stage.ts`, and knows no shell: the features may not have arrived yet.
 */
export interface Stage {
  readonly name: string;
  /** Lower orders come first. */
  readonly order: number;
  readonly standing: ReadableStore<Standing>;
  /** What people read who wait for the standing. */
  readonly waiting?: MessageKey<'common'>;
  /** Keeps the standing current from the start of the application until the answer is called. */
  readonly follow?: () => () => void;
  /** Once shown, a stage stays until it calls `onDone` or an earlier one is due, whatever its standing says meanwhile. */
  readonly load: Load<{ onDone(): void }>;
}
