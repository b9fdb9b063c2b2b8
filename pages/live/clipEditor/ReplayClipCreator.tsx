import { useRef, useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import type { ClipDraft, ClipReplay } from '../clips/clipRecords.ts';
import { clipsService } from '../clips/clipsService.ts';
import { clipScreensText } from '../texts/clipScreensText.ts';
import { ClipEditor } from './ClipEditor.tsx';
import { CreatedClips } from './parts/CreatedClips.tsx';
import { useCreatedClips } from './parts/useCreatedClips.ts';
import './ReplayClipCreator.css';

interface ReplayClipCreatorProps {
  /** Whose recordings they are. */
  subject: string;
  /** Opens a clip. */
  onClip: (clipId: string) => void;
  onCreated: () => void;
}

/** Lets people cut clips out of the recordings of their streams. */
export function ReplayClipCreator({ subject, onClip, onCreated }: ReplayClipCreatorProps) {
  const { t } = clipScreensText.useTexts();
  const replays = useLoaded(subject, async signal => {
    const answer = await clipsService.replays(subject, signal);
    return answer.ok ? { ok: true, data: answer.data.filter(({ canClip }) => canClip) } : answer;
  });
  const created = useCreatedClips();
  const [chosenId, setChosenId] = useState<string>();
  const [edited, setEdited] = useState<ClipReplay>();
  // The same draft has the same key, so that a second attempt after a lost answer makes no second clip.
  const attempt = useRef<{ draft: string; key: string }>(undefined);

  async function publish(replay: ClipReplay, draft: ClipDraft) {
    const content = JSON.stringify([replay.id, draft]);
    if (attempt.current?.draft !== content) attempt.current = { draft: content, key: crypto.randomUUID() };
    const answer = await clipsService.create(replay.id, draft, attempt.current.key);
    if (answer.ok) {
      attempt.current = undefined;
      created.add(answer.data.id, draft.title || replay.title);
      setEdited(undefined);
      onCreated();
    }
    return answer;
  }

  return (
    <section className="clips-creator" aria-label={t('creator.title')}>
      <WhenLoaded loaded={replays} empty={<p>{t('creator.none')}</p>}>
        {all => {
          const chosen = all.find(({ id }) => id === chosenId) ?? all[0]!;
          return (
            <div className="clips-creator-choice">
              <Field label={t('creator.replay')}>
                <Select
                  value={chosen.id}
                  options={all.map(({ id, title, durationMs }) => ({
                    value: id,
                    label: `${title} · ${writeDuration(durationMs / 1000)}`,
                  }))}
                  onChange={setChosenId}
                />
              </Field>
              <Button kind="soft" icon="video" onClick={() => setEdited(chosen)}>
                {t('creator.create')}
              </Button>
            </div>
          );
        }}
      </WhenLoaded>
      <CreatedClips clips={created.clips} onClip={onClip} />
      {edited && (
        <Dialog
          open
          ignoresPressBeside
          className="clips-editor-dialog"
          title={t('editor.title')}
          onClose={() => setEdited(undefined)}
        >
          <ClipEditor
            source={edited}
            resolvePreview={signal => clipsService.replayPlayback(edited.id, null, signal)}
            onPublish={draft => publish(edited, draft)}
            onCancel={() => setEdited(undefined)}
          />
        </Dialog>
      )}
    </section>
  );
}
