import { serverClock } from '#core/backend/serverClock.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { RunningTime } from '#ui/media/RunningTime.tsx';
import { AvatarStack } from '#ui/people/AvatarStack.tsx';
import { LeavingHint } from '../../rooms/LeavingHint.tsx';
import { callStep } from '../callStep.ts';
import { groupCalls } from '../groupCalls.ts';
import { groupCallHere } from './groupCallHere.ts';
import './RunningGroupCall.css';

/** Above what a group writes: others are in a call, and one can come along. */
export function RunningGroupCall() {
  const { use } = useShell();
  const { t } = useTranslation('voice');
  const { t: tMessaging } = useTranslation('messaging');
  const group = useStoreValue(use(groupCallHere));
  const step = useStoreValue(use(callStep))?.is;
  const isEntering = step === 'entering';
  if (!group) return null;
  const { mode, startedAt, people = [], owner } = group.activeCall;
  const members = people.map(({ id, name, avatarUrl }) => ({ userId: id, displayName: name, avatarUrl }));
  return (
    <section className="voice-running" aria-label={t('call.group')}>
      <Icon name={mode === 'video' ? 'camera' : 'phone'} size={18} filled />
      <strong>{tMessaging(mode === 'video' ? 'redesign.videoCall' : 'redesign.voiceCall')}</strong>
      {startedAt && (
        <span role="timer">
          <RunningTime since={serverClock.toOwnTime(startedAt)} />
        </span>
      )}
      <AvatarStack members={members} size={24} />
      {!isEntering && <LeavingHint />}
      {owner && (
        <Button
          kind="quiet"
          tone="danger"
          size="s"
          busy={step === 'leaving'}
          onClick={() => use(groupCalls).end(group.id)}
        >
          {t('call.endForAll')}
        </Button>
      )}
      <Button kind="live" size="s" busy={isEntering} onClick={() => void use(groupCalls).join(group.id)}>
        {t('call.join')}
      </Button>
    </section>
  );
}
