/*
 * Shows the wall of notes and lets a person write, change, delete or report one. `useSupportNotes`
 * loads the wall in the chosen order along with the person's own note, and the handlers here act
 * on both. A handler shows a failure and stops there; an event is counted and a toast shown only
 * after success. Whatever changes a note also reloads the wall and the own note.
 */
import { useState } from 'react';
import { analyticsService } from '#core/diagnostics/analyticsService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { supportHubText } from './supportHubText.ts';
import { type SupportNoteOrder, supportNotesService } from './supportNotesService.ts';
import { useSupportNotes } from './useSupportNotes.ts';
import { SupportNoteCard } from './wall/SupportNoteCard.tsx';

const orders = ['newest', 'oldest'] as const;

/** What people write to the project. Everybody has one note, and can change it. */
export function SupportNotesWall() {
  const { t } = supportHubText.useTexts();
  const shell = useShell();
  const [order, setOrder] = useState<SupportNoteOrder>('newest');
  const { wall, readOn, own, reload } = useSupportNotes(order);
  // Imported only when the dialog asks for it, so the editor's code doesn't come with the wall.
  const load = async () => (await import('./wall/SupportNoteComposer.tsx')).SupportNoteComposer;

  async function write() {
    // If the own note didn't load, it is asked for again before the editor opens. An empty editor
    // would let the person save over a note they had forgotten, as there is only one for each.
    const known = own.state === 'there' ? { ok: true as const, data: own.data } : await supportNotesService.getMyNote();
    if (!known.ok) return pushFailure(known.error);
    const { body } = known.data;
    // Only when the second request found a note: the button had offered to write a new one, so the
    // filled editor needs explaining.
    if (body !== undefined && own.state !== 'there') pushToast(t('already'), 'info');
    // The `body` from the moment of opening also decides, once saved, between a created and an
    // updated note. Undefined means that there was none.
    shell.dialogs.open(load, {
      body,
      onSaved() {
        analyticsService.trackEvent(body === undefined ? 'zerrik_support_note_create' : 'zerrik_support_note_edit');
        pushToast(t(body === undefined ? 'created' : 'updated'), 'success');
        reload();
      },
    });
  }

  async function remove() {
    const question = { title: t('delete.title'), body: t('delete.body'), verb: t('delete'), tone: 'danger' } as const;
    // Nothing is sent unless the person confirms.
    if (!(await askToConfirm(shell, question))) return;
    const answer = await supportNotesService.deleteNote();
    if (!answer.ok) return pushFailure(answer.error, 'supportNote');
    analyticsService.trackEvent('zerrik_support_note_delete');
    pushToast(t('deleted'), 'success');
    reload();
  }
  // The event carries no id, so the count doesn't tell which note was reported. Nothing is
  // reloaded, unlike after a change.
  async function report(id: string) {
    const answer = await supportNotesService.reportNote(id);
    if (!answer.ok) return pushFailure(answer.error, 'supportNote');
    analyticsService.trackEvent('zerrik_support_note_report');
    pushToast(t('reported'), 'success');
  }
  // The write button waits until the own note has loaded or failed, since its label depends on it.
  // After a failure it offers to write, and `write` then asks again. The button for more notes
  // shows only while there is a cursor.
  return (
    <section className="creator-wall" aria-label={t('notes')}>
      <GroupHeading
        hint={t('notes.from')}
        action={
          own.state !== 'waiting' && (
            <Button kind="primary" icon="edit" onClick={write}>
              {t(own.state === 'there' && own.data.body !== undefined ? 'edit' : 'write')}
            </Button>
          )
        }
      >
        {t('notes')}
      </GroupHeading>
      <Segmented
        label={t('order')}
        value={order}
        options={orders.map(value => ({ value, label: t(`order.${value}`) }))}
        onChange={setOrder}
      />
      <WhenLoaded
        loaded={wall}
        skeleton={
          <div role="status" aria-label={t('loading')}>
            <Skeleton shape="card" rows={3} />
          </div>
        }
      >
        {({ notes, nextCursor }) =>
          notes.length ? (
            <>
              <ul>
                {notes.map(note => (
                  <SupportNoteCard
                    key={note.id}
                    note={note}
                    isOwn={note.author.userId === shell.userId}
                    onEdit={() => void write()}
                    onDelete={() => void remove()}
                    onReport={() => void report(note.id)}
                  />
                ))}
              </ul>
              {nextCursor && <Button onClick={readOn}>{t('more')}</Button>}
            </>
          ) : (
            <EmptyRoom scene="letterbox" title={t('empty')} />
          )
        }
      </WhenLoaded>
    </section>
  );
}
