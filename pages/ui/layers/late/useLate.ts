import { type ComponentType, useEffect, useState } from 'react';

/** A component that a start can do without: undefined until it is wanted and its code has arrived. */
export function useLate<Props>(isWanted: boolean, load: () => Promise<ComponentType<Props>>) {
  const [Component, setComponent] = useState<ComponentType<Props>>();
  useEffect(() => {
    if (isWanted) void load().then(component => setComponent(() => component));
  }, [isWanted, load]);
  return Component;
}
