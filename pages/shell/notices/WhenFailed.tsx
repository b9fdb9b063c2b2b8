import type { Loaded } from '#core/loading/useLoaded.ts';
import { WhenLoaded } from './WhenLoaded.tsx';

/** Whether something should be there and couldn't be read. What this backend doesn't have at all isn't missed. */
export const hasFailed = (loaded: Loaded<unknown>): boolean =>
  loaded.state === 'failed' && loaded.error.code !== 'NOT_OFFERED';

/** For lists that show nothing while they are empty: says that one couldn't be read, with a way to try again. */
export const WhenFailed = ({ loaded }: { loaded: Loaded<unknown> }) =>
  hasFailed(loaded) && <WhenLoaded loaded={loaded}>{() => null}</WhenLoaded>;
