import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { type CommunityEvent, dayZone } from '../../events/communityEvent.ts';
import { EventLeaf } from '../../events/EventLeaf.tsx';
import { eventReminderService } from '../../events/eventReminderService.ts';
import { publishDraft } from '../comeToOwnEvent.ts';
import { useEventActions } from '../detail/useEventActions.ts';
import { EventBadge } from '../look/EventBadge.tsx';
import { EventLine } from '../look/EventLine.tsx';

const answers = ['interested', 'going', 'not_going'] as const;
const loadEditor = async () => (await import('../editor/CommunityEventEditorDialog.tsx')).CommunityEventEditorDialog;
const loadCancel = async () => (await import('../detail/CancelEventDialog.tsx')).CancelEventDialog;

interface ManagedEventProps {
  event: CommunityEvent;
  onOpen(): void;
  onChange(event: CommunityEvent): void;
}

export function ManagedEvent({ event, onOpen, onChange }: ManagedEventProps) {
  const { t } = useTranslation('events');
  const { t: tCommon } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const { dialogs, userId } = useShell();
  const { answer, isBusy, respond, toggleReminder } = useEventActions(event, onChange);
  const { title, reminderSet } = event;
  const reminder = t(reminderSet ? 'detail.reminderOn' : 'detail.remindMe');
  async function publish() {
    const published = await publishDraft(event, userId);
    if (published.ok) onChange(published.data);
    else pushFailure(published.error);
  }
  return (
    <li aria-label={title}>
      <ListRow
        start={<EventLeaf startsAt={event.startsAt} {...dayZone(event)} />}
        title={title}
        mark={<EventBadge event={event} />}
        detail={
          <>
            <EventLine event={event} />
            <br />
            {event.description || t('type.community_event')}
          </>
        }
        onClick={onOpen}
      />
      {event.status === 'draft' ? (
        <Button kind="soft" onClick={() => publish()}>
          {t('wizard.publish')}
        </Button>
      ) : (
        <>
          <Segmented
            label={tCommunity('eventAdmin.rsvpFor', { title })}
            value={answers.find(known => known === answer) ?? null}
            onChange={choice => void respond(choice)}
            options={answers.map(value => ({ value, label: t(`rsvp.${value}`) }))}
          />
          <IconButton
            icon="bell"
            label={reminder}
            pressed={reminderSet}
            disabled={isBusy || !(reminderSet || eventReminderService.isOffered(answer))}
            onClick={() => toggleReminder()}
          />
        </>
      )}
      <IconButton
        icon="edit"
        label={tCommon('action.edit')}
        onClick={() => void dialogs.open(loadEditor, { event, onSaved: onChange })}
      />
      <IconButton
        icon="close"
        label={t('detail.cancelEvent')}
        onClick={() => void dialogs.open(loadCancel, { event, onCancelled: onChange })}
      />
    </li>
  );
}
