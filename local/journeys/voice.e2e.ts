import { expect, test } from 'vitest';
import { smallPeople } from '../backend/world/smallWorld.ts';
import { signOut } from './account.ts';
import { journey } from './journey.ts';
import { hear, inVoice, join, look, rooms, see, voiceRooms } from './voiceRoom.ts';

const { ada, ben, mediaServer } = await journey({ people: ['ada', 'ben'], seeds: [voiceRooms] });

const leave = (...people: (typeof ada)[]) => Promise.all(people.map(one => inVoice(one, voice => voice.leave())));

test('people hear and see each other, and only when they want to be heard', async () => {
  const countLoaded = () =>
    ada.page.evaluate(() => {
      // Requests to the backend name a column that begins like the client of the media server.
      const loaded = performance.getEntriesByType('resource').filter(({ name }) => /livekit-client/.test(name));
      // The browser notes only so many, and has to have room for what comes next.
      performance.clearResourceTimings();
      return loaded.length;
    });
  expect(await countLoaded()).toBe(0);
  await join(ben);
  // Muted on the way in: nothing may be heard, not even for a moment.
  await inVoice(
    ada,
    async (voice, hall) => {
      const entering = voice.join(hall);
      await voice.setMuted(true);
      await entering;
    },
    rooms.hall,
  );
  expect(await look(ada)).toMatchObject({ status: 'connected', muted: true });
  expect(await countLoaded()).toBeGreaterThan(0);
  expect(await hear(ben, 'ada')).toBe(0);
  await expect.poll(() => hear(ada, 'ben')).toBeGreaterThan(0);
  await expect
    .poll(async () => (await look(ada)).participants)
    .toMatchObject([
      { name: 'Ada', isLocal: true, isSpeaking: false, isMicrophoneEnabled: false },
      { name: 'Ben', isSpeaking: true, isMicrophoneEnabled: true },
    ]);

  await inVoice(ada, voice => voice.setMuted(false));
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  await inVoice(ada, voice => voice.setMuted(true));
  await expect.poll(() => hear(ben, 'ada')).toBe(0);

  await inVoice(ada, voice => voice.setCameraEnabled(true));
  const plan = { visibleParticipantIdentities: [smallPeople.ada.id], visibleTileCount: 1 };
  await inVoice(ben, (voice, plan) => voice.setVideoSubscriptionPlan(plan), plan);
  await expect.poll(() => see(ben, 'ada')).toBeGreaterThan(0);
  await leave(ada);
  await expect.poll(async () => (await look(ben)).participants.map(({ name }) => name)).toEqual(['Ben']);
  await leave(ben);
});

test('who may not enter reads why, and who may only listen hears everybody and is not heard', async () => {
  await Promise.all([join(ada, rooms.library), join(ben, rooms.library)]);
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  expect(await look(ben)).toMatchObject({ muted: true, canSpeak: false });
  expect(await inVoice(ben, voice => voice.setMuted(false))).toMatchObject({ ok: false });
  expect(await hear(ada, 'ben')).toBe(0);

  await join(ben, rooms.office);
  expect(await look(ben)).toMatchObject({
    status: 'connected',
    roomContext: rooms.library,
    error: 'This voice channel is unavailable or your access has changed.',
  });
  await leave(ben);
  await join(ben, rooms.office);
  expect((await look(ben)).status).toBe('permission_denied');
  await leave(ada, ben);
});

test('everybody hears as loud as they like, also tomorrow', async () => {
  await Promise.all([join(ada), join(ben)]);
  const setVolume = (volume: number) =>
    inVoice(ben, (voice, [id, volume]) => voice.setRemoteParticipantVolume(id, volume), [
      smallPeople.ada.id,
      volume,
    ] as const);
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0.2);
  await setVolume(0.1);
  await expect.poll(() => hear(ben, 'ada')).toBeLessThan(0.2);
  await ben.restart();
  await join(ben);
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0);
  expect(await hear(ben, 'ada')).toBeLessThan(0.2);
  await setVolume(1);

  await inVoice(ben, voice => voice.setDeafened(true));
  await expect.poll(() => hear(ben, 'ada')).toBe(0);
  await expect.poll(() => hear(ada, 'ben')).toBeGreaterThan(0);
  await inVoice(ben, voice => voice.setDeafened(false));
  await expect.poll(() => hear(ben, 'ada')).toBeGreaterThan(0.2);
  await leave(ada, ben);
});

test('another window takes the room over, and after signing out no microphone is open', async () => {
  await ada.page.evaluate(() => {
    const { getUserMedia } = MediaDevices.prototype;
    const opened: MediaStreamTrack[] = [];
    Object.assign(window, { opened });
    MediaDevices.prototype.getUserMedia = async function (constraints) {
      const stream = await getUserMedia.call(this, constraints);
      opened.push(...stream.getTracks());
      return stream;
    };
  });
  /** Signing out begins a new page, which has opened none. */
  const countOpen = () =>
    ada.page.evaluate(() => {
      const opened: MediaStreamTrack[] = Reflect.get(window, 'opened') ?? [];
      return opened.filter(track => track.readyState === 'live').length;
    });
  await join(ada);
  expect(await countOpen()).toBe(1);

  const room = (await look(ada)).roomName!;
  const grant = { room, identity: smallPeople.ada.id, name: 'Ada', sources: [] };
  const credential = {
    ...mediaServer.issueToken(grant),
    url: mediaServer.url,
    roomName: room,
    identity: grant.identity,
  };
  const rights = { canPublishAudio: false, canPublishScreen: false };
  await inVoice(ben, (voice, [credential, hall]) => voice.connectAuthorizedToken(credential, hall), [
    { ...credential, ...rights },
    rooms.hall,
  ] as const);
  await expect.poll(() => look(ada)).toMatchObject({ status: 'disconnected', errorCode: 'VOICE_SESSION_REPLACED' });
  expect(await countOpen()).toBe(0);
  expect(await inVoice(ada, voice => voice.canReconnect())).toBe(false);
  await leave(ben);

  await join(ada);
  expect(await countOpen()).toBe(1);
  await signOut(ada);
  await expect.poll(countOpen).toBe(0);
});
