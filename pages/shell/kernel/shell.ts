import type { Attention } from '../attention/attention.ts';
import type { Navigation } from '../navigation/navigation.ts';
import type { Overlays } from '../notices/overlays.ts';
import type { Dialogs } from './dialogs.ts';
import type { FeatureSet } from './featureSet.ts';
import type { Kept } from './kept.ts';
import type { Service } from './service.ts';

/** What every feature plugs into. It lives as long as a sign-in. */
export interface Shell {
  readonly features: FeatureSet;
  /** The person who has signed in. */
  readonly userId: string;
  /** Whoever has waited asks before telling what came of it: somebody else may have signed in meanwhile. */
  readonly hasEnded: boolean;
  readonly navigation: Navigation;
  readonly overlays: Overlays;
  readonly dialogs: Dialogs;
  readonly attention: Attention;
  use<Face>(what: Service<Face> | Kept<Face>): Face;
  /** Starts what the features keep, and then the features. */
  start(): void;
  /** Ends them again, in reverse order; resolves when all have finished, or after a second. They can start once more. */
  stop(): Promise<void>;
}
