import type { Participant, Room, RoomEventCallbacks, Track, TrackPublication } from 'livekit-client';
import { TestMediaTrack } from '../../devices/testMediaTrack.ts';

type Listener = (...args: unknown[]) => void;
type Source = `${Track.Source}`;

/** Pretends to be a connected room. Whatever it is asked can be held back, as most faults lie in the order of answers. */
export function createTestRoom(identity = 'ada', roomName = 'community:guild:voice:hall') {
  const listeners = new Map<string, Set<Listener>>();
  const held = new Map<string, Promise<void>>();
  const calls: [name: string, ...args: unknown[]][] = [];
  const room = { name: roomName, state: 'disconnected', remoteParticipants: new Map(), canPlaybackAudio: true };

  /** Notes the call and answers when nobody holds it back any more. */
  const answer =
    <Result>(name: string, work: (...args: never[]) => Result) =>
    async (...args: unknown[]) => {
      calls.push([name, ...args]);
      await held.get(name);
      return work(...(args as never[]));
    };

  function createTrack(source: Source, mediaStreamTrack: unknown = new TestMediaTrack(kindOf(source)), deviceId = '') {
    const kind = kindOf(source);
    const told = new EventTarget();
    const track = {
      kind,
      source,
      sid: `TR_${source}_${++TestMediaTrack.count}`,
      mediaStreamTrack: mediaStreamTrack as TestMediaTrack,
      isMuted: false,
      deviceId,
      restartTrack: answer(`restart ${source}`, (constraints: MediaTrackConstraints) => {
        // As the client does, in the very object that it was given.
        constraints.deviceId ??= { ideal: 'default' };
        track.mediaStreamTrack = new TestMediaTrack(kind);
        told.dispatchEvent(new Event('restarted'));
      }),
      on: (event: string, listener: () => void) => told.addEventListener(event, listener),
      replaceTrack: answer(`replace ${source}`, (media: TestMediaTrack) => {
        track.mediaStreamTrack = media;
      }),
      sender: {
        getParameters: () => ({ encodings: [{ scaleResolutionDownBy: 2 }, {}] }),
        setParameters: answer(`tune ${source}`, () => undefined),
      },
      getRTCStatsReport: answer(`measure ${source}`, () => undefined),
      setPublishingQuality: (quality: unknown) => calls.push([`quality ${source}`, quality]),
      setVolume: (volume: number) => calls.push([`volume ${source}`, volume]),
      stop: () => track.mediaStreamTrack.stop(),
      mute: async () => {
        track.isMuted = true;
      },
      unmute: async () => {
        track.isMuted = false;
      },
      setDeviceId: async (next: string) => {
        track.deviceId = next;
      },
    };
    track.mediaStreamTrack.addEventListener('ended', () => told.dispatchEvent(new Event('ended')));
    return track;
  }
  type Track = ReturnType<typeof createTrack>;

  /** Of a track that the client holds, or of what a device delivers. */
  function createPublication(source: Source, captured?: unknown) {
    const isHeld = typeof captured === 'object' && captured !== null && 'mediaStreamTrack' in captured;
    const track = isHeld ? (captured as Track) : createTrack(source, captured);
    return {
      source,
      kind: track.kind,
      track,
      trackSid: track.sid,
      isSubscribed: true,
      get isMuted() {
        return track.isMuted;
      },
      setSubscribed(isSubscribed: boolean) {
        this.isSubscribed = isSubscribed;
      },
      setVideoQuality: (quality: unknown) => calls.push([`receive ${source}`, quality]),
    };
  }
  type Publication = ReturnType<typeof createPublication>;

  function createPerson(identity: string) {
    const trackPublications = new Map<string, Publication>();
    const ofKind = (kind: string) =>
      new Map([...trackPublications].filter(([, publication]) => publication.kind === kind));
    const find = (source: Source) => [...trackPublications.values()].find(publication => publication.source === source);
    const isOn = (source: Source) => find(source)?.isMuted === false;
    return {
      identity,
      name: identity,
      trackPublications,
      permissions: { canPublishData: true },
      connectionQuality: 'unknown',
      getTrackPublication: find,
      getTrackPublications: () => [...trackPublications.values()],
      getTrackPublicationBySid: (sid: string) => trackPublications.get(sid),
      get audioTrackPublications() {
        return ofKind('audio');
      },
      get videoTrackPublications() {
        return ofKind('video');
      },
      get isMicrophoneEnabled() {
        return isOn('microphone');
      },
      get isCameraEnabled() {
        return isOn('camera');
      },
      publish(source: Source, mediaTrack?: unknown) {
        const publication = createPublication(source, mediaTrack);
        trackPublications.set(publication.trackSid, publication);
        return publication;
      },
    };
  }

  const own = createPerson(identity);
  const setEnabled = (source: Source) => (isEnabled: boolean) => {
    const publication = own.getTrackPublication(source) ?? (isEnabled ? own.publish(source) : undefined);
    if (publication) publication.track.isMuted = !isEnabled;
    return publication;
  };
  const findOwn = (track: unknown) =>
    own
      .getTrackPublications()
      .find(publication => [publication.track, publication.track.mediaStreamTrack].includes(track as never));

  const tell = <Event extends keyof RoomEventCallbacks>(event: Event, ...args: unknown[]) => {
    for (const listener of listeners.get(event) ?? []) listener(...args);
  };
  const setState = (state: `${Room['state']}`) => {
    room.state = state;
    tell('connectionStateChanged', state);
  };

  Object.assign(room, {
    localParticipant: Object.assign(own, {
      setMicrophoneEnabled: answer('microphone', setEnabled('microphone')),
      setCameraEnabled: answer('camera', setEnabled('camera')),
      createTracks: answer('capture', ({ audio, video }: Partial<Record<'audio' | 'video', { deviceId?: string }>>) => [
        audio ? createTrack('microphone') : createTrack('camera', undefined, video?.deviceId),
      ]),
      publishTrack: answer('publish', (track: unknown, { source }: { source: Source }) => own.publish(source, track)),
      unpublishTrack: answer('unpublish', (track: unknown, stops = true) => {
        const publication = findOwn(track);
        if (!publication) return;
        own.trackPublications.delete(publication.trackSid);
        if (stops) publication.track.stop();
        tell('localTrackUnpublished', publication, own);
        return publication;
      }),
      publishData: answer('data', () => undefined),
    }),
    on(event: string, listener: Listener) {
      listeners.set(event, (listeners.get(event) ?? new Set()).add(listener));
      return room;
    },
    emit: tell,
    removeAllListeners: () => listeners.clear(),
    connect: answer('connect', () => setState('connected')),
    disconnect: answer('disconnect', () => setState('disconnected')),
    startAudio: answer('startAudio', () => undefined),
    switchActiveDevice: answer('device', () => true),
    registerTextStreamHandler: (topic: string, read: Listener) => listeners.set(`text ${topic}`, new Set([read])),
    unregisterTextStreamHandler: (topic: string) => listeners.delete(`text ${topic}`),
  });

  return {
    room: room as unknown as Room,
    own,
    calls,
    tell,
    setState,
    /** What that is asked for from now on waits. The answer lets it go on, or fail. */
    hold(name: string) {
      const { promise, resolve, reject } = Promise.withResolvers<void>();
      promise.catch(() => undefined);
      held.set(name, promise);
      return (failure?: Error) => {
        held.delete(name);
        if (failure) reject(failure);
        else resolve();
      };
    },
    /** Somebody else comes in. Their `publish` says nothing to the room by itself. */
    enter(identity: string) {
      const person = createPerson(identity);
      room.remoteParticipants.set(identity, person);
      tell('participantConnected', person);
      return person;
    },
    show: (person: unknown, publication: Publication) =>
      tell('trackSubscribed', publication.track, publication as unknown as TrackPublication, person as Participant),
  };
}

const kindOf = (source: Source) => (/audio|microphone/.test(source) ? 'audio' : 'video');
