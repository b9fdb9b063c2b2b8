import { useSyncExternalStore } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { communityLaunchChecklistStore, type LaunchFacts, type LaunchTask } from './communityLaunchChecklistStore.ts';
import './CommunityLaunchChecklist.css';

interface CommunityLaunchChecklistProps {
  community: WorkspaceCommunity;
  facts: LaunchFacts;
  /** Those that this person can do. */
  tasks: readonly LaunchTask[];
  onOpenTask(task: LaunchTask): void;
}

/** What makes a new community ready, with the way to each thing. */
export function CommunityLaunchChecklist({ community, facts, tasks, onOpenTask }: CommunityLaunchChecklistProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const checklists = useShell().use(communityLaunchChecklistStore);
  const state = useSyncExternalStore(checklists.subscribe, () => checklists.getState(community.id));
  if (state.isDismissed) return null;
  const rows = tasks.map(task => {
    const isSeen = task.isDone(community, facts);
    return { task, isSeen, isDone: isSeen || state.completed.includes(task.id) };
  });
  const progress = { count: rows.filter(({ isDone }) => isDone).length, total: tasks.length };
  return (
    <section className="communities-launch" aria-label={t('launchChecklist.label')}>
      <GroupHeading
        count={t('launchChecklist.summary', progress)}
        action={
          <IconButton
            icon="close"
            size="s"
            label={t('launchChecklist.dismiss')}
            onClick={() => checklists.dismiss(community.id)}
          />
        }
      >
        {t('launchChecklist.title')}
      </GroupHeading>
      <Progress value={progress.count} max={progress.total} label={t('launchChecklist.progress', progress)} />
      <ul>
        {rows.map(({ task, isSeen, isDone }) => (
          <li key={task.id} data-done={isDone}>
            {isSeen ? (
              <Icon name="checkCircle" size={18} filled title={tCommon('action.done')} />
            ) : (
              <Checkbox
                aria-label={t(`launchChecklist.${task.id}.title`)}
                checked={isDone}
                onChange={isNowDone => checklists.setItemCompleted(community.id, task.id, isNowDone)}
              />
            )}
            <button type="button" onClick={() => onOpenTask(task)}>
              {t(`launchChecklist.${task.id}.title`)}
              <small>{t(`launchChecklist.${task.id}.description`)}</small>
            </button>
          </li>
        ))}
      </ul>
    </section>
  );
}
