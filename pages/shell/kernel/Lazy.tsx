import { type ComponentType, lazy, type ReactNode, useEffect, useState } from 'react';
import type { Load } from './feature.ts';

type AnyComponent = ComponentType<never>;

/** For each loader its component, once that has arrived. */
const arrived = new WeakMap<object, AnyComponent>();
const awaited = new WeakMap<object, AnyComponent>();

/** Loads what people will see soon: a screen that `Suspense` waits for appears 300 ms after its code at the earliest. */
export async function preload<Props>(load: Load<Props>): Promise<ComponentType<Props>> {
  const component = await load();
  arrived.set(load, component as AnyComponent);
  return component;
}

/** For what belongs to the first picture: its code has come with the feature, so it is there at once. */
export function ready<Props>(component: ComponentType<Props>): Load<Props> {
  const load = async () => component;
  arrived.set(load, component as AnyComponent);
  return load;
}

/** A page is idle as well before it shows what it has just drawn. */
const timeToShow = 500;

/** The same for what people may want next, once they see the page and it has nothing else to do. The answer lets it be. */
export function preloadLater(loads: readonly (() => Promise<unknown>)[]): () => void {
  let idle = 0;
  const timer = setTimeout(() => {
    idle = requestIdleCallback(() => {
      // Whoever needs one that can't be had hears of it then.
      for (const load of loads) preload(load as Load).catch(() => {});
    });
  }, timeToShow);
  return () => {
    clearTimeout(timer);
    cancelIdleCallback(idle);
  };
}

const find = <Props,>(load: Load<Props>) => arrived.get(load) as ComponentType<Props> | undefined;

/** One for each loader: React would load anew, and lose the state, with a fresh one on every draw. */
function lazyComponent<Props extends object>(load: Load<Props>): ComponentType<Props> {
  const found = awaited.get(load) as ComponentType<Props> | undefined;
  if (found) return found;
  const component = lazy(async () => {
    try {
      return { default: await preload(load) };
    } catch (error) {
      // React keeps the failure for good. `Lazy` begins anew each time that it is mounted.
      awaited.set(load, (props: Props) => <Lazy load={load} props={props} />);
      throw error;
    }
  }) as unknown as ComponentType<Props>;
  awaited.set(load, component as AnyComponent);
  return component;
}

interface LazyProps<Props extends object> {
  load: Load<Props>;
  props: Props;
}

/** Leaves it to a `Suspense` around it what people see until the component has arrived. */
export function Awaited<Props extends object>({ load, props }: LazyProps<Props>) {
  const [Component] = useState(() => find(load) ?? lazyComponent(load));
  return <Component {...props} />;
}

/** Nothing or `waiting` until the component has arrived, and then at once: `Suspense` would hold it back for 300 ms. */
export function Lazy<Props extends object>({ load, props, waiting }: LazyProps<Props> & { waiting?: ReactNode }) {
  const [outcome, setOutcome] = useState<{ error?: unknown }>({});
  const Component = find(load);
  useEffect(() => {
    if (Component) return;
    let isWanted = true;
    const settle = (next: { error?: unknown }) => isWanted && setOutcome(next);
    preload(load).then(
      () => settle({}),
      error => settle({ error }),
    );
    return () => {
      isWanted = false;
    };
  }, [Component, load]);
  if ('error' in outcome) throw outcome.error;
  return Component ? <Component {...props} /> : waiting;
}
