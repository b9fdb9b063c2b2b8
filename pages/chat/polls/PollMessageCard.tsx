import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { runAt } from '#core/state/runAt.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { writePercent } from '#i18n/languages/writePercent.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { useNearView } from '#ui/lists/useNearView.ts';
import { EmojiText } from '../emoji/EmojiText.tsx';
import { isPollClosed, type PollRecord } from './pollRecord.ts';
import { pollService } from './pollService.ts';
import './PollMessageCard.css';

interface PollMessageCardProps {
  initialPoll: PollRecord;
  canClose?: boolean | undefined;
  onNotice: (text: string, tone: 'success' | 'error') => void;
}

/** What became of polls since they were read: a card comes and goes while people scroll and search. */
const latest = new WeakMap<PollRecord, PollRecord>();

/** A poll with its votes, as they come in. */
export function PollMessageCard({ initialPoll, canClose, onNotice }: PollMessageCardProps) {
  const { t, locale } = useTranslation('common');
  const explain = useCoreSocialError();
  const polls = useShell().use(pollService);
  const [given, setGiven] = useState(initialPoll);
  const [poll, setPoll] = useState(() => latest.get(initialPoll) ?? initialPoll);
  if (given !== initialPoll) {
    setGiven(initialPoll);
    setPoll(initialPoll);
  }
  const [isBusy, setBusy] = useState(false);
  const card = useRef<HTMLElement>(null);
  // One connection of the backend follows only so many things.
  const isNear = useNearView(card, { margin: 400 });
  const wasAway = useRef(latest.has(initialPoll));
  useEffect(() => {
    latest.set(given, poll);
  }, [given, poll]);
  const follow = useEffectEvent(() => polls.subscribe(poll, setPoll));
  useEffect(() => {
    if (!isNear) return;
    // What happened while nobody followed is not told again.
    if (wasAway.current) void polls.fetch(poll.id).then(answer => answer.ok && setPoll(answer.data));
    const leave = follow();
    return () => {
      wasAway.current = true;
      leave();
    };
  }, [polls, isNear, poll.id]);
  const isClosed = isPollClosed(poll);
  useClosingTime(isClosed ? undefined : poll.closesAt);

  async function change(answer: Promise<ServiceResult<PollRecord>>): Promise<boolean> {
    setBusy(true);
    const changed = await answer;
    setBusy(false);
    if (changed.ok) setPoll(changed.data);
    else onNotice(explain(changed.error), 'error');
    return changed.ok;
  }
  async function close() {
    if (await change(polls.close(poll))) onNotice(t('poll.closedNotice'), 'success');
  }

  const total = poll.options.reduce((sum, option) => sum + option.voteCount, 0);
  const ending = () => {
    if (isClosed) return t('poll.closed');
    return poll.closesAt
      ? t('poll.closes', { time: dateTimeService.formatCompactDateTime(poll.closesAt) })
      : t('poll.noClose');
  };
  return (
    <section ref={card} className="chat-poll" aria-label={`${t('poll.label')}: ${poll.question}`}>
      <header>
        <Icon name="list" size="sm" />
        <h3>
          <EmojiText text={poll.question} />
        </h3>
        {canClose && !isClosed && (
          <Button size="s" kind="quiet" disabled={isBusy} onClick={() => void close()}>
            {t('poll.close')}
          </Button>
        )}
      </header>
      {poll.options.map(({ id, text, voteCount, votedByCurrentUser }) => {
        const share = total ? Math.round((voteCount / total) * 100) : 0;
        return (
          <button
            key={id}
            type="button"
            aria-pressed={votedByCurrentUser}
            disabled={isClosed}
            style={{ '--share': `${share}%` }}
            // Not disabled meanwhile, which would take the focus from whoever votes by keys.
            onClick={() => isBusy || void change(polls.toggleVote(poll, id))}
          >
            {votedByCurrentUser && <Icon name="checkCircle" size="sm" filled />}
            <span>
              <EmojiText text={text} />
            </span>
            <span>{voteCount}</span>
            <span>{writePercent(share / 100, locale)}</span>
          </button>
        );
      })}
      <footer>
        {t('poll.votes', { count: total })}
        {poll.allowMultiple && ` · ${t('poll.multiple')}`}
        {` · ${ending()}`}
      </footer>
    </section>
  );
}

/** Draws the card again when its poll ends by itself. */
function useClosingTime(closesAt: string | undefined) {
  const [, draw] = useState(0);
  useEffect(() => {
    if (!closesAt) return;
    return runAt(Date.parse(closesAt), () => draw(count => count + 1));
  }, [closesAt]);
}
