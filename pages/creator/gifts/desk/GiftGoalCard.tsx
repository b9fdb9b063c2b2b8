import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import type { GiftGoal } from '../giftRecords.ts';
import { receivedGiftsText } from '../receivedGiftsText.ts';

interface GiftGoalCardProps {
  sessionId: string;
  goal: GiftGoal | null;
  onChange(): void;
}

/** What the creator asks their viewers to reach together. */
export function GiftGoalCard({ sessionId, goal, onChange }: GiftGoalCardProps) {
  const { t, locale } = receivedGiftsText.useTexts();
  const { dialogs } = useShell();
  const load = async () => (await import('./GiftGoalDialog.tsx')).GiftGoalDialog;
  const set = () => void dialogs.open(load, { sessionId, last: goal, onChange });
  if (!goal) {
    return (
      <Button icon="flag" className="creator-gift-new-goal" onClick={set}>
        {t('goal.set')}
      </Button>
    );
  }
  const { name, progressKivo, targetKivo, status } = goal;
  const progress = t('progress', { now: writeNumber(progressKivo, locale), target: writeNumber(targetKivo, locale) });
  return (
    <section className="creator-gift-own-goal" data-creator-kivo="goal" aria-label={t('goal')}>
      <header>
        <strong>{name}</strong>
        {status === 'completed' && <Tag tone="success">{t('goal.reached')}</Tag>}
      </header>
      <Progress
        value={Math.min(progressKivo, targetKivo)}
        max={targetKivo}
        label={name}
        tone={status === 'completed' ? 'success' : 'accent'}
      />
      <footer>
        <small>{progress}</small>
        <Button kind="quiet" size="s" onClick={set}>
          {t('goal.change')}
        </Button>
      </footer>
    </section>
  );
}
