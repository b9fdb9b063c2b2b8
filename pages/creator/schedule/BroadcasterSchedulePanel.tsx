import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { broadcasterText } from '../channel/broadcasterText.ts';
import { liveScheduleStatus } from '../channel/scheduleItem.ts';
import { openScheduleEditor } from './parts/openScheduleEditor.ts';
import { PlannedStream } from './parts/PlannedStream.tsx';
import { useBegin } from './parts/useBegin.ts';
import { useSchedule } from './parts/useSchedule.ts';
import './BroadcasterSchedulePanel.css';

const groups = ['live_now', 'upcoming', 'completed'] as const;

interface BroadcasterSchedulePanelProps {
  userId: string;
  /** They plan here, too. */
  isOwn: boolean;
}

/** What somebody shows live, will show and has shown, as far as they have planned it. */
export function BroadcasterSchedulePanel({ userId, isOwn }: BroadcasterSchedulePanelProps) {
  const { t } = broadcasterText.useTexts();
  const { dialogs } = useShell();
  const schedule = useSchedule(userId);
  const onBegin = useBegin(isOwn);
  const plan = () => openScheduleEditor(dialogs, schedule.reload);
  return (
    <WhenLoaded loaded={schedule} skeleton={<Skeleton rows={3} />}>
      {items => {
        const shown = groups
          .map(status => ({ status, items: items.filter(item => liveScheduleStatus(item) === status) }))
          .filter(group => group.items.length);
        if (!shown.length) {
          return (
            <EmptyRoom
              scene="calendar"
              title={t('none.title')}
              text={t(isOwn ? 'none.ownBody' : 'none.body')}
              {...(isOwn && { verb: t('plan'), onAct: plan })}
            />
          );
        }
        return (
          <div className="creator-schedule">
            {shown.map((group, at) => (
              <section key={group.status}>
                <header>
                  <h2>{t(`group.${group.status}`)}</h2>
                  {isOwn && at === 0 && (
                    <Button icon="plus" onClick={plan}>
                      {t('plan')}
                    </Button>
                  )}
                </header>
                <ul>
                  {group.items.map(item => (
                    <PlannedStream
                      key={item.id}
                      item={item}
                      userId={userId}
                      isOwn={isOwn}
                      schedule={schedule}
                      onBegin={onBegin}
                    />
                  ))}
                </ul>
              </section>
            ))}
          </div>
        );
      }}
    </WhenLoaded>
  );
}
