import { type ComponentType, lazy, Suspense } from 'react';
import type { Load } from './feature.ts';

const known = new WeakMap<object, unknown>();

/** One lazy component for each loader: React would load anew, and lose the state, with a fresh one on every draw. */
function lazyComponent<Props extends object>(load: Load<Props>): ComponentType<Props> {
  const found = known.get(load) as ComponentType<Props> | undefined;
  if (found) return found;
  const component = lazy(async () => ({ default: await load() })) as unknown as ComponentType<Props>;
  known.set(load, component);
  return component;
}

interface LazyProps<Props extends object> {
  load: Load<Props>;
  props: Props;
}

/** Leaves it to a `Suspense` around it what people see until the component has arrived. */
export function Awaited<Props extends object>({ load, props }: LazyProps<Props>) {
  const Component = lazyComponent(load);
  return <Component {...props} />;
}

/** Nothing until the component has arrived. */
export const Lazy = <Props extends object>(props: LazyProps<Props>) => (
  <Suspense>
    <Awaited {...props} />
  </Suspense>
);
