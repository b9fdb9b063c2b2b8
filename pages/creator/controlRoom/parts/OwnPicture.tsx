import { type ReactNode, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { liveNowText } from '#live/texts/liveNowText.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { CameraPicture } from '#voice/pictures/CameraPicture.tsx';
import { roomControls } from '#voice/rooms/roomControls.ts';
import { useRoomState } from '#voice/rooms/useRoomState.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { goLiveText } from '../../goLive/goLiveText.ts';
import type { StudioSession } from '../creatorStudioService.ts';

interface OwnPictureProps {
  session: StudioSession;
  /** Lies on the picture. */
  children: ReactNode;
}

/** What viewers see right now. */
export function OwnPicture({ session, children }: OwnPictureProps) {
  const { t } = goLiveText.useTexts();
  const { t: tNow } = liveNowText.useTexts();
  const { t: tVoice } = useTranslation('voice');
  const { use } = useShell();
  const { isReturning } = useRoomState();
  const { screen, camera, source } = useShellValue(
    shell => shell.use(voiceSession),
    ({ screenShares, cameraTracks }) => ({
      screen: screenShares.find(({ isLocal }) => isLocal)?.stream,
      source: screenShares.find(({ isLocal }) => isLocal)?.sourceLabel,
      camera: cameraTracks.find(({ isLocal }) => isLocal)?.stream,
    }),
  );
  /** Only for the person: viewers choose for themselves. */
  const [isFilled, setFilled] = useState(false);
  return (
    <section className="creator-studio-picture" data-filled={isFilled} aria-label={session.title}>
      {screen ? (
        <CameraPicture key={screen.id} stream={screen} label={source || tNow('surface.screenPreview')} />
      ) : (
        <div className="creator-studio-dark">
          <Icon name="screen" size={32} />
          <strong>{t('dark.title')}</strong>
          <p>{t('dark.hint')}</p>
          <Button kind="soft" onClick={use(roomControls).toggleSharing}>
            {t('chooseScreen')}
          </Button>
        </div>
      )}
      {screen && (
        <IconButton
          className="creator-studio-fit"
          icon={isFilled ? 'minimize' : 'maximize'}
          label={t(isFilled ? 'picture.whole' : 'picture.fill')}
          onClick={() => setFilled(!isFilled)}
        />
      )}
      {camera && (
        <div className="creator-studio-face">
          <CameraPicture stream={camera} label={tVoice('room.camera')} isMirrored />
        </div>
      )}
      <p className="creator-studio-mark">{isReturning ? tNow('connection.reconnecting') : tNow('card.live')}</p>
      {children}
    </section>
  );
}
