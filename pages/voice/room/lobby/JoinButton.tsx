import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { LeavingHint } from '../../rooms/LeavingHint.tsx';
import type { Entrance } from '../entrance.ts';

/** In place of a button that would lead nowhere stands the reason. */
export function JoinButton({ canJoin, isEntering, onJoin }: Entrance) {
  const { t } = useTranslation('voice');
  if (!canJoin) return <p>{t('refusal.VOICE_CHANNEL_FORBIDDEN')}</p>;
  return (
    <>
      {!isEntering && <LeavingHint />}
      <Button kind="primary" size="l" icon="voice" busy={isEntering} onClick={onJoin}>
        {t(isEntering ? 'room.joining' : 'room.join')}
      </Button>
    </>
  );
}
