import { type ComponentType, useEffect, useState } from 'react';
import { loggingService } from '#core/logging/loggingService.ts';

/**
 * A component that a start can do without: undefined until it is wished for and its code has arrived. What couldn't be
 * loaded is tried again with the next wish.
 */
export function useLate<Props>(wish: number | boolean, load: () => Promise<ComponentType<Props>>) {
  const [Component, setComponent] = useState<ComponentType<Props>>();
  useEffect(() => {
    if (!wish || Component) return;
    load().then(
      component => setComponent(() => component),
      error => loggingService.logWarn('A part of the page could not be loaded', { error }),
    );
  }, [wish, load, Component]);
  return Component;
}
