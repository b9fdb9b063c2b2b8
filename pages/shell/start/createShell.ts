import { withdrawOffers } from '#ui/layers/ToastRegion.tsx';
import { createAttention } from '../attention/attention.ts';
import { createDialogs } from '../kernel/dialogs.ts';
import type { Feature, Stop } from '../kernel/feature.ts';
import { joinFeatures } from '../kernel/featureSet.ts';
import { isKept, type Kept } from '../kernel/kept.ts';
import type { Service } from '../kernel/service.ts';
import type { Shell } from '../kernel/shell.ts';
import { isBeginning } from '../navigation/lastPlace.ts';
import { createNavigation } from '../navigation/navigation.ts';
import { createOverlays } from '../notices/overlays.ts';

interface ShellNeeds {
  features: readonly Feature[];
  userId: string;
  /** Told about a part that fails to start or stop; the others go on. */
  report(failure: unknown, part: string): void;
  patience?: number;
}

export function createShell({ features, userId, report, patience = 1000 }: ShellNeeds): Shell {
  const joined = joinFeatures(features);
  const navigation = createNavigation();
  const overlays = createOverlays(next => navigation.guard.leaveWorkspace('settings', next));
  navigation.subscribe(() => {
    if (!use(isBeginning).getSnapshot()) overlays.closeTransientOverlays();
  });
  const dialogs = createDialogs();
  // A card lies above every dialog, also above one that it has opened.
  dialogs.subscribe(overlays.closeProfile);
  const made = new Map<Kept<unknown>, unknown>();
  let running: { part: string; stop: Stop }[] | undefined;
  let hasEnded = false;

  function use<Face>(what: Service<Face> | Kept<Face>): Face {
    const face: unknown = isKept(what) && !joined.provides(what) ? what : joined.use(what as Service<Face>);
    if (!isKept(face)) return face as Face;
    if (!made.has(face)) made.set(face, face.make(shell));
    return made.get(face) as Face;
  }

  function begin(part: string, start: () => Stop | undefined) {
    try {
      const stop = start();
      if (stop) running?.push({ part, stop });
    } catch (failure) {
      report(failure, part);
    }
  }
  async function end({ part, stop }: { part: string; stop: Stop }) {
    try {
      await stop();
    } catch (failure) {
      report(failure, part);
    }
  }

  const shell: Shell = {
    features: joined,
    userId,
    get hasEnded() {
      return hasEnded;
    },
    navigation,
    overlays,
    dialogs,
    attention: createAttention(),
    use,
    start() {
      if (running) return;
      running = [];
      hasEnded = false;
      for (const thing of features.flatMap(({ keeps = [] }) => keeps)) begin(thing.name, () => use(thing).start());
      for (const feature of features) begin(feature.name, () => feature.start?.(shell));
    },
    async stop() {
      const ending = running?.reverse() ?? [];
      running = undefined;
      hasEnded = true;
      const ended = Promise.all(ending.map(end));
      navigation.clear();
      overlays.clear();
      dialogs.closeAll();
      withdrawOffers();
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
