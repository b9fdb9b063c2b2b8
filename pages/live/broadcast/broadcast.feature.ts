import { channelListFoot } from '#communities/sidebar/channelListFoot.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { sidebarFoot } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { add } from '#shell/kernel/slot.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { sharingNotes } from '#voice/sharing/sharingNotes.ts';
import { clipsAvailable } from '../clips/clipsAvailable.ts';
import { recordedStreams } from '../recording/recordedStreams.ts';
import { isStreamedRoom, ownBroadcast } from './ownBroadcast.ts';
import { ownRecording } from './ownRecording.ts';
import { ownStream } from './ownStream.ts';
import { preparedBroadcast } from './preparedBroadcast.ts';

/** What was prepared has a control room. */
const isLive = kept('isLive', ({ use }) =>
  deriveStore(
    { id: use(ownStream), prepared: use(preparedBroadcast), voice: use(voiceSession) },
    // Others in the room see the screen also while its stream hasn't begun, or is over.
    ({ id, prepared, voice }) => !prepared && (id !== null || (voice.screenSharing && isStreamedRoom(voice))),
  ),
);

/** Where the list of channels is open, the notice stands there. */
const isLiveElsewhere = kept('isLiveElsewhere', ({ use, navigation }) =>
  deriveStore({ isLive: use(isLive), place: navigation }, ({ isLive, place }) => isLive && place.view !== 'community'),
);

const willBeLive = kept('willBeLive', ({ use }) =>
  deriveStore({ voice: use(voiceSession) }, ({ voice }) => isStreamedRoom(voice)),
);

/** What is shown already keeps what was decided about it. */
const mayBeRecorded = kept('mayBeRecorded', ({ use }) =>
  deriveStore({ voice: use(voiceSession) }, ({ voice }) => isStreamedRoom(voice) && !voice.screenSharing),
);

const load = async () => (await import('./OwnStreamNotice.tsx')).OwnStreamNotice;

export const feature: Feature = {
  name: 'liveBroadcast',
  keeps: [recordedStreams, ownRecording, preparedBroadcast, ownBroadcast],
  adds: [
    add(channelListFoot, 20, { name: 'ownStream', load, when: isLive }),
    add(sidebarFoot, 21, { name: 'ownStream', load, when: isLiveElsewhere }),
    add(sharingNotes, 10, {
      name: 'live',
      load: async () => (await import('./SharingNote.tsx')).SharingNote,
      when: willBeLive,
    }),
    ...(clipsAvailable()
      ? [
          add(sharingNotes, 20, {
            name: 'recording',
            load: async () => (await import('./RecordingChoice.tsx')).RecordingChoice,
            when: mayBeRecorded,
          }),
        ]
      : []),
  ],
};
