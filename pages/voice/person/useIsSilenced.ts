import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../session/voiceSession.ts';

const nobody = createStore<ReadonlyMap<string, number>>(new Map());

/** Whether the person has chosen not to hear somebody, perhaps long ago. */
export function useIsSilenced(identity: string): boolean {
  const { service } = useShell().use(voiceSession);
  return useStoreValue(service?.quietPeople ?? nobody, volumes => volumes.get(identity) === 0);
}
