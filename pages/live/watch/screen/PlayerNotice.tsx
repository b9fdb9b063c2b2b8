import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import type { LiveWatchPhase } from '../liveWatchModel.ts';

interface PlayerNoticeProps {
  phase: LiveWatchPhase;
  isPlaying: boolean;
}

/** What people read on the picture's place while there is none yet, or while it stands still. */
export function PlayerNotice({ phase, isPlaying }: PlayerNoticeProps) {
  const { t } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  function findNotice() {
    if (phase === 'loading' || phase === 'connecting') {
      return { title: t('watch.connecting'), body: tLive('player.connectingBody'), isBusy: true };
    }
    if (phase === 'reconnecting') {
      return { title: t('watch.reconnecting'), body: t('watch.reconnectingBody'), isBusy: true };
    }
    if (isPlaying && phase !== 'track_unavailable') return undefined;
    return { title: t('watch.mediaUnavailable'), body: t('watch.mediaUnavailableBody'), isBusy: false };
  }
  const notice = findNotice();
  return (
    <div className="live-player-notice" role="status">
      {notice && (
        <p>
          {notice.isBusy && <i className="ui-spinner" />}
          <strong>{notice.title}</strong>
          <span>{notice.body}</span>
        </p>
      )}
    </div>
  );
}
