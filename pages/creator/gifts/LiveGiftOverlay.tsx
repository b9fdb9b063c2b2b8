import { useEffect, useState } from 'react';
import { serverClock } from '#core/backend/serverClock.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import type { GiftGoal, GiftStage } from './giftRecords.ts';
import { giftStages } from './giftStages.ts';
import { KivoCoin } from './KivoCoin.tsx';
import './LiveGiftOverlay.css';

const shownFor = 6_000;

/** Lies on the picture of a stream, for whoever shows it and for all who watch: the goal, and large gifts as they come. */
export function LiveGiftOverlay({ sessionId }: { sessionId: string }) {
  const { use } = useShell();
  const { goal = null, largeGift = null } = useStoreValue(use(giftStages)(sessionId)) ?? {};
  return (
    <div className="creator-gift-overlay">
      {goal && <Goal goal={goal} />}
      {largeGift && <LargeGift key={largeGift.giftId} gift={largeGift} />}
    </div>
  );
}

function Goal({ goal: { name, targetKivo, progressKivo } }: { goal: GiftGoal }) {
  const { locale } = useTranslation('gifts');
  const { format } = new Intl.NumberFormat(getUiLanguageTag(locale));
  const reached = Math.min(progressKivo, targetKivo);
  return (
    <section className="creator-gift-goal" aria-label={name}>
      <strong>{name}</strong>
      <small>
        {format(reached)} / {format(targetKivo)}
      </small>
      <Progress value={reached} max={targetKivo} label={name} />
    </section>
  );
}

/** Nothing for one that is no news any more. */
function LargeGift({ gift }: { gift: NonNullable<GiftStage['largeGift']> }) {
  const { t, locale } = useTranslation('gifts');
  const [left] = useState(() => Date.parse(gift.createdAt) + shownFor - serverClock.now());
  const [isOver, setOver] = useState(left <= 0);
  useEffect(() => {
    const timer = setTimeout(() => setOver(true), left);
    return () => clearTimeout(timer);
  }, [left]);
  if (isOver) return null;
  const count = gift.amountKivo.toLocaleString(getUiLanguageTag(locale));
  return (
    <div className="creator-gift-news" role="status">
      <KivoCoin amount={gift.amountKivo} size={36} />
      <p>
        <strong>{t('shown.gives', { name: gift.publicSender ?? t('shown.somebody'), count })}</strong>
        {gift.message && <small>{gift.message}</small>}
      </p>
    </div>
  );
}
