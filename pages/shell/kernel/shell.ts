import { type Attention, createAttention } from '../attention/attention.ts';
import { createWorkspace, type Workspace } from '../communities/workspace.ts';
import { createNavigation, type Navigation } from '../navigation/navigation.ts';
import { createDialogs, type Dialogs } from './dialogs.ts';
import type { Feature, Stop } from './feature.ts';
import { type FeatureSet, joinFeatures } from './featureSet.ts';
import type { Service } from './service.ts';

/** What every feature plugs into. There is one for the life of the window. */
export interface Shell {
  readonly features: FeatureSet;
  readonly navigation: Navigation;
  readonly dialogs: Dialogs;
  readonly attention: Attention;
  readonly workspace: Workspace;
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
  let running: { name: string; stop: Stop }[] | undefined;

  async function end({ name, stop }: { name: string; stop: Stop }) {
    try {
      await stop();
    } catch (failure) {
      report(failure, name);
    }
  }

  const shell: Shell = {
    features: joined,
    navigation: createNavigation(),
    dialogs: createDialogs(),
    attention,
    workspace: createWorkspace({ use: joined.use, attention }),
    use: joined.use,
    start(userId) {
      if (running) return;
      running = [];
      for (const feature of features) {
        try {
          const stop = feature.start?.(shell, userId);
          if (stop) running.push({ name: feature.name, stop });
        } catch (failure) {
          report(failure, feature.name);
        }
      }
    },
    async stop() {
      const ending = running?.reverse() ?? [];
      running = undefined;
      shell.dialogs.closeAll();
      let timer: ReturnType<typeof setTimeout> | undefined;
      const outOfPatience = new Promise<void>(done => {
        timer = setTimeout(done, patience);
      });
      await Promise.race([Promise.all(ending.map(end)), outOfPatience]);
      clearTimeout(timer);
    },
  };
  return shell;
}
