import { startTransition, useLayoutEffect, useState } from 'react';

/**
 * The value as of the last picture that is complete: until the next one is, the old one stays and answers.
 *
 * Lists in the new picture may put off what isn't in view. Below `useDeferredValue` React wouldn't let them: whatever is
 * drawn for a deferred value is drawn whole.
 */
export function useDrawnValue<Value extends object | boolean>(value: Value): Value {
  const [drawn, setDrawn] = useState<Value>(value);
  useLayoutEffect(() => startTransition(() => setDrawn(value)), [value]);
  return drawn;
}
