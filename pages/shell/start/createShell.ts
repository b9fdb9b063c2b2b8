import { createWorkspace, type Workspace } from '#communities/joined/communityStore.ts';
import { type Badges, createBadges } from '#communities/unread/badges.ts';
import type { ReadableStore } from '#core/state/store.ts';
import { type Attention, createAttention } from '../attention/attention.ts';
import { createDialogs, type Dialogs } from '../kernel/dialogs.ts';
import type { Feature, Stop } from '../kernel/feature.ts';
import { type FeatureSet, joinFeatures } from '../kernel/featureSet.ts';
import type { Service } from '../kernel/service.ts';
import { createNavigation, type Navigation } from '../navigation/navigation.ts';
import { createOverlays, type Overlays } from '../notices/overlays.ts';

/** What every feature plugs into. There is one for the life of the window. */
export interface Shell {
  readonly features: FeatureSet;
  /** The person who has signed in; undefined while the features stand still. */
  readonly userId: string | undefined;
  readonly navigation: Navigation;
  readonly overlays: Overlays;
  readonly dialogs: Dialogs;
  readonly attention: Attention;
  readonly workspace: Workspace;
  readonly badges: ReadableStore<Badges>;
  use<Face>(service: Service<Face>): Face;
  /** Starts the features for the person who has signed in. */
  start(userId: string): void;
  /** Ends them again, in reverse order; resolves when all have finished, or after a second. */
  stop(): Promise<void>;
}

interface ShellNeeds {
  features: readonly Feature[];
  /** Told about a feature that fails to start or stop; the others go on. */
  report(failure: unknown, feature: string): void;
  patience?: number;
}

export function createShell({ features, report, patience = 1000 }: ShellNeeds): Shell {
  const joined = joinFeatures(features);
  const attention = createAttention();
  const workspace = createWorkspace({ use: joined.use, attention });
  const navigation = createNavigation();
  const overlays = createOverlays();
  navigation.subscribe(overlays.closeTransientOverlays);
  const dialogs = createDialogs();
  // A card lies above every dialog, also above one that it has opened.
  dialogs.subscribe(overlays.closeProfile);
  let running: { name: string; stop: Stop }[] | undefined;
  let userId: string | undefined;

  async function end({ name, stop }: { name: string; stop: Stop }) {
    try {
      await stop();
    } catch (failure) {
      report(failure, name);
    }
  }

  const shell: Shell = {
    features: joined,
    get userId() {
      return userId;
    },
    navigation,
    overlays,
    dialogs,
    attention,
    workspace,
    badges: createBadges({ use: joined.use, communities: workspace.communities }),
    use: joined.use,
    start(person) {
      if (running) return;
      running = [];
      userId = person;
      for (const feature of features) {
        try {
          const stop = feature.start?.(shell, person);
          if (stop) running.push({ name: feature.name, stop });
        } catch (failure) {
          report(failure, feature.name);
        }
      }
    },
    async stop() {
      const ending = running?.reverse() ?? [];
      running = undefined;
      userId = undefined;
      const ended = Promise.all(ending.map(end));
      navigation.clear();
      overlays.clear();
      shell.dialogs.closeAll();
      let timer: ReturnType<typeof setTimeout> | undefined;
      const outOfPatience = new Promise<void>(done => {
        timer = setTimeout(done, patience);
      });
      await Promise.race([ended, outOfPatience]);
      clearTimeout(timer);
    },
  };
  return shell;
}
