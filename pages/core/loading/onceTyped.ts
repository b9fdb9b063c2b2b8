import { failure, type ServiceResult } from '../values/serviceResult.ts';

/** For what `useLoaded` asks about a text under its own key: people write on, and nobody asks about half a word. */
export const onceTyped =
  <Data>(load: (signal: AbortSignal) => Promise<ServiceResult<Data>>, pause = 150) =>
  async (signal: AbortSignal): Promise<ServiceResult<Data>> => {
    await new Promise(resolve => setTimeout(resolve, pause));
    return signal.aborted ? failure('OVERTAKEN') : load(signal);
  };
