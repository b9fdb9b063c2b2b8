import type { Loaded } from '#core/loading/useLoaded.ts';
import { WhenLoaded, type WhenLoadedProps } from './WhenLoaded.tsx';

/** Whether something should be there and couldn't be read. What this backend doesn't have at all isn't missed. */
export const hasFailed = (loaded: Loaded<unknown>): boolean =>
  loaded.state === 'failed' && loaded.error.code !== 'NOT_OFFERED';

/** For lists that show nothing while they are empty: says that one couldn't be read, with a way to try again. */
export const WhenFailed = ({
  loaded,
  topic,
  failure,
}: Pick<WhenLoadedProps<unknown>, 'loaded' | 'topic' | 'failure'>) =>
  hasFailed(loaded) && (
    <WhenLoaded loaded={loaded} {...(topic && { topic })} failure={failure}>
      {() => null}
    </WhenLoaded>
  );
