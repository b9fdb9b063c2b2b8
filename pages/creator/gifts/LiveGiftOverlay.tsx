import { useStoreValue } from '#core/state/useStoreValue.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import type { GiftGoal } from './giftRecords.ts';
import { giftStages } from './giftStages.ts';
import { GiftNews } from './overlay/GiftNews.tsx';
import './LiveGiftOverlay.css';

interface LiveGiftOverlayProps {
  sessionId: string;
  /** Whoever has turned off the sound of a stream hears nothing of its gifts either. */
  isSilent?: boolean;
}

/** Lies on the picture of a stream, for whoever shows it and for all who watch: the goal, and large gifts as they come. */
export function LiveGiftOverlay({ sessionId, isSilent = false }: LiveGiftOverlayProps) {
  const { use } = useShell();
  const stage = useStoreValue(use(giftStages)(sessionId));
  return (
    <div className="creator-gift-overlay">
      {stage?.goal && <Goal goal={stage.goal} />}
      {stage && <GiftNews gifts={stage.largeGifts} look={stage.look} isSilent={isSilent} />}
    </div>
  );
}

function Goal({ goal: { name, targetKivo, progressKivo } }: { goal: GiftGoal }) {
  const { locale } = useTranslation('gifts');
  const reached = Math.min(progressKivo, targetKivo);
  return (
    <section className="creator-gift-goal" aria-label={name}>
      <strong>{name}</strong>
      <small>
        {writeNumber(reached, locale)} / {writeNumber(targetKivo, locale)}
      </small>
      <Progress value={reached} max={targetKivo} label={name} />
    </section>
  );
}
