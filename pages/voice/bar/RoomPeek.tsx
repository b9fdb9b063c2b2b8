/*
 * Picks one remote picture from the voice session and shows it as a button. A shared screen comes
 * before a camera, and without either nothing is rendered. The two kinds are components of their
 * own, so each asks for its reception when it appears and can give it up when it goes.
 */
import { useEffect } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { CameraPicture } from '../pictures/CameraPicture.tsx';
import { useReceivedCameras } from '../pictures/useReceivedCameras.ts';
import { voiceSession } from '../session/voiceSession.ts';
import type { VoiceMediaTrack } from '../session/voiceSnapshot.ts';
import './RoomPeek.css';

interface RoomPeekProps {
  /** Where a room shows its people in a place of their own. */
  screenOnly: boolean;
  onOpen(): void;
}

/** What the person watches in their room, in one small picture while they look at something else. It leads back. */
export function RoomPeek({ screenOnly, onOpen }: RoomPeekProps) {
  // The person's own screen and camera are passed over. Of several screens the last in the list
  // wins, of several cameras the first person's.
  const { screen, filmed } = useShellValue(
    shell => shell.use(voiceSession),
    ({ screenShares, participants }) => ({
      screen: screenShares.findLast(({ isLocal }) => !isLocal),
      filmed: participants.find(({ isLocal, isCameraEnabled }) => !isLocal && isCameraEnabled)?.identity,
    }),
  );
  if (screen) return <PeekedScreen screen={screen} onOpen={onOpen} />;
  // `screenOnly` holds back cameras alone. A shared screen has been returned above.
  return filmed && !screenOnly ? <PeekedPerson identity={filmed} onOpen={onOpen} /> : null;
}

interface PeekedScreenProps extends Pick<RoomPeekProps, 'onOpen'> {
  /**
   * Comes with its stream, so this picture needs no search for its track.
   */
  screen: VoiceMediaTrack;
}

function PeekedScreen({ screen: { stream, participantName: name }, onOpen }: PeekedScreenProps) {
  const { use } = useShell();
  const { t } = useTranslation('voice');
  // Asks for the screen in small size. What `receiveScreen` returns becomes the cleanup of the
  // effect, which React runs when the picture goes. Without a service nothing is asked for.
  useEffect(() => use(voiceSession).service?.receiveScreen('small'), [use]);
  return (
    <button type="button" className="voice-peek" aria-label={`${name} · ${t('room.sharing')}`} onClick={onOpen}>
      <CameraPicture stream={stream} label={name} />
      <span>
        <Icon name="screen" size={13} filled />
        {name}
      </span>
    </button>
  );
}

/**
 * Gets just an identity, because a camera can be switched on before its track is there.
 */
function PeekedPerson({ identity, onOpen }: Pick<RoomPeekProps, 'onOpen'> & { identity: string }) {
  const { t } = useTranslation('voice');
  // Has to run before the early return below: the track is asked for here, while there is still
  // none to show.
  useReceivedCameras([identity], { small: identity });
  const camera = useShellValue(
    shell => shell.use(voiceSession),
    ({ cameraTracks }) => cameraTracks.findLast(({ participantIdentity }) => participantIdentity === identity),
  );
  // Until the track arrives there is no picture, not even an empty button.
  if (!camera) return null;
  const { stream, participantName: name } = camera;
  return (
    <button
      type="button"
      className="voice-peek"
      data-filmed
      aria-label={`${name} · ${t('room.camera')}`}
      onClick={onOpen}
    >
      <CameraPicture stream={stream} label={name} />
      <span>{name}</span>
    </button>
  );
}
