import { useEffect } from 'react';
import type { ServiceError } from '../values/serviceResult.ts';
import { tell } from './untoldFailures.ts';
import type { Loaded } from './useLoaded.ts';

/** Why something couldn't be read, for the view that tells people so itself. Otherwise the window does. */
export function useFailure(loaded: Loaded<unknown>): ServiceError | undefined {
  const error = 'error' in loaded ? loaded.error : undefined;
  useEffect(() => (error ? tell(error) : undefined), [error]);
  return loaded.state === 'failed' ? error : undefined;
}
