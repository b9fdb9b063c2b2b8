import { useFailure } from './useFailure.ts';
import type { Loaded } from './useLoaded.ts';

/** For a mere decoration: nobody is told when it couldn't be read. Say beside it why nobody misses it. */
export const useUnmissed = (loaded: Loaded<unknown>): void => void useFailure(loaded);
