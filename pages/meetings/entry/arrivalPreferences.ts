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

/** What the last person at this computer has chosen lets nobody be heard or seen who comes after them. */
export function readArrivalPreferences(userId: string): ArrivalPreferences {
  const { chosenBy, joinMuted, joinCameraOff } = readRecord();
  const isOwn = chosenBy === userId;
  return { joinMuted: !isOwn || joinMuted !== false, joinCameraOff: !isOwn || joinCameraOff !== false };
}

export const writeArrivalPreferences = (chosenBy: string, preferences: ArrivalPreferences): void =>
  void localPageStorage.writeJson(key, { ...readRecord(), ...preferences, chosenBy });
