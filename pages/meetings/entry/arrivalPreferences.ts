import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';

/** The chosen camera stands in the same record. */
const key = 'zuvan.meeting-prejoin.v1';

/** How somebody last came into a meeting. At first nobody is heard or seen by surprise. */
export interface ArrivalPreferences {
  readonly joinMuted: boolean;
  readonly joinCameraOff: boolean;
}

const readRecord = () => {
  const stored = localPageStorage.readJson(key);
  return isRecord(stored) ? stored : {};
};

export function readArrivalPreferences(): ArrivalPreferences {
  const { joinMuted, joinCameraOff } = readRecord();
  return { joinMuted: joinMuted !== false, joinCameraOff: joinCameraOff !== false };
}

export const writeArrivalPreferences = (preferences: ArrivalPreferences): void =>
  void localPageStorage.writeJson(key, { ...readRecord(), ...preferences });
