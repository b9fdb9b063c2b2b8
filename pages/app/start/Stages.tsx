import { type ReactNode, useEffect, useLayoutEffect, useMemo, useState } from 'react';
import type { ReadableStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { StartupWait } from '#shell/entrance/StartupWait.tsx';
import { WindowStrip } from '#shell/entrance/WindowStrip.tsx';
import { Contained } from '#shell/kernel/Contained.tsx';
import type { Load } from '#shell/kernel/feature.ts';
import { Lazy, preloadLater } from '#shell/kernel/Lazy.tsx';
import type { Stage, Standing } from '#shell/kernel/stage.ts';
import { RecoverySurfaces } from '../boot/RecoverySurfaces.tsx';
import { StartupLoadingView } from '../boot/StartupLoadingView.tsx';

interface StagesProps {
  stages: readonly Stage[];
  /** What `children` will need. Like the stages that may follow, it arrives while people are busy with one. */
  next: Load;
  children: ReactNode;
}

/** Shows what stands before the workspace, the first thing first. The workspace exists only while nothing does. */
export function Stages({ stages, next, children }: StagesProps) {
  const standings = useStoreValue(useMemo(() => joinStandings(stages), [stages]));
  const [shown, setShown] = useState<Stage | null>(null);
  // Before the page is drawn: whoever isn't signed in then sees no wait in between.
  useLayoutEffect(() => {
    const ends = stages.map(stage => stage.follow?.());
    return () => {
      for (const end of ends) end?.();
    };
  }, [stages]);

  useEffect(() => {
    if (!shown) return;
    const later = stages.slice(stages.indexOf(shown) + 1);
    return preloadLater([next, ...later.map(({ load }) => load as Load)]);
  }, [shown, stages, next]);

  const current = stages.find((stage, at) => stage === shown || standings[at] !== 'passed');
  if (!current) return children;
  if (current !== shown) {
    if (standings[stages.indexOf(current)] === 'unknown') return <StartupLoadingView text={current.waiting} />;
    setShown(current);
  }
  return (
    <>
      <WindowStrip />
      <RecoverySurfaces />
      <Contained key={current.name} part={current.name}>
        <Lazy
          load={current.load}
          props={{ onDone: () => setShown(null) }}
          waiting={<StartupWait text={current.waiting} />}
        />
      </Contained>
    </>
  );
}

function joinStandings(stages: readonly Stage[]): ReadableStore<Standing[]> {
  const getSnapshot = () => stages.map(({ standing }) => standing.getSnapshot());
  return {
    getSnapshot,
    subscribe(listener) {
      const ends = stages.map(({ standing }) => standing.subscribe(() => listener(getSnapshot())));
      return () => {
        for (const end of ends) end();
      };
    },
  };
}
