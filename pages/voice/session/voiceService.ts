import { diagnosticsService } from '#core/diagnostics/diagnosticsService.ts';
import type { Store } from '#core/state/store.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { audioQualityProfileStore } from '../audio/audioQualityProfile.ts';
import { sfuCredentials } from '../credentials/sfuCredentials.ts';
import { presenceChimePlayer } from '../devices/presenceChimes.ts';
import { voiceDeviceService } from '../devices/voiceDeviceService.ts';
import { microphoneTrackGuard } from '../microphone/microphoneTrackGuard.ts';
import { microphoneProcessingService } from '../noise/microphoneProcessingService.ts';
import { createAttempts } from './engine/attempts.ts';
import { createConnectionStatus } from './engine/connectionStatus.ts';
import { createConnectRoom } from './engine/connectRoom.ts';
import { createCredentialCare } from './engine/credentialCare.ts';
import { describeSession } from './engine/describeSession.ts';
import { createEntrance } from './engine/entrance.ts';
import { createListeningVolumes } from './engine/listeningVolumes.ts';
import { createMicrophone } from './engine/microphone.ts';
import { createMicrophoneCapture } from './engine/microphoneCapture.ts';
import { createPeople } from './engine/people.ts';
import { createRemoteAudio } from './engine/remoteAudio.ts';
import { createRoomEnd } from './engine/roomEnd.ts';
import type { RoomPart } from './engine/roomPart.ts';
import { loadSfuRuntime } from './engine/sfuRuntime.ts';
import { createVoiceState } from './engine/state.ts';
import type { VoiceSessionSnapshot } from './voiceSnapshot.ts';

export type VoiceService = ReturnType<typeof createVoiceService>;

/** Puts the engine together: its parts know the state, and the few operations that they were given here. */
export function createVoiceService(snapshot: Store<VoiceSessionSnapshot>) {
  const state = createVoiceState(snapshot);
  const chimes = presenceChimePlayer;
  const volumes = createListeningVolumes(localPageStorage);
  const remoteAudio = createRemoteAudio(state, volumes);
  const capture = createMicrophoneCapture({
    guard: microphoneTrackGuard,
    processing: microphoneProcessingService,
    getConstraints: voiceDeviceService.getAudioCaptureConstraints,
    getProfile: audioQualityProfileStore.getSnapshot,
    getBudget: () => undefined,
    isMuted: () => state.wishes.muted,
  });
  const microphone = createMicrophone({
    ...{ state, capture, guard: microphoneTrackGuard, processing: microphoneProcessingService },
    devices: voiceDeviceService,
  });

  const parts: RoomPart[] = [];
  const end = createRoomEnd({ state, parts, freeMicrophone: microphone.free });
  const status = createConnectionStatus({ state, chimes, onEnded: end.release });
  const connect = createConnectRoom({
    ...{ state, parts, end, loadRuntime: loadSfuRuntime },
    createOptions: () => ({ dynacast: true, publishDefaults: { stopMicTrackOnMute: false } }),
    watchCredential: (room, credential) => care.watch(room, credential),
  });
  const attempts = createAttempts({ state, end, connect });
  const care = createCredentialCare({ state, attempts, carryShare: async () => undefined });
  const entrance = createEntrance({ state, attempts, end, fetchToken: sfuCredentials.fetchToken });
  parts.push(status, createPeople({ state, chimes }), remoteAudio, microphone, care);

  diagnosticsService.setVoiceSummary(() => describeSession(state, status.getDuration()));
  return {
    ...entrance,
    ...volumes,
    setMuted: microphone.setMuted,
    setDeafened: remoteAudio.setDeafened,
    resumeDirectCallAudio: remoteAudio.resume,
  };
}
