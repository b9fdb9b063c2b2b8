import { useRef, useState } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { describeRecording } from '../clips/clipMedia.ts';
import type { ClipDraft, ClipReplay } from '../clips/clipRecords.ts';
import { clipsService } from '../clips/clipsService.ts';
import { tellOwnClip } from '../clips/ownClipNews.ts';
import { clipScreensText } from '../texts/clipScreensText.ts';
import { ClipEditor } from './ClipEditor.tsx';
import { CreatedClips } from './parts/CreatedClips.tsx';
import { useCreatedClips } from './parts/useCreatedClips.ts';
import './ReplayClipCreator.css';

interface ReplayClipCreatorProps {
  /** What clips can be cut from; the first is chosen. At least one. */
  replays: readonly ClipReplay[];
  /** Opens a clip. */
  onClip: (clipId: string) => void;
  onClose: () => void;
}

/** The dialog in which people cut clips out of the recordings of their streams, and see what becomes of them. */
export function ReplayClipCreator({ replays, onClip, onClose }: ReplayClipCreatorProps) {
  const { t, locale } = clipScreensText.useTexts();
  const created = useCreatedClips();
  const [isCutting, setCutting] = useState(true);
  const [isPublishing, setPublishing] = useState(false);
  // Somebody is cutting it: a newer recording doesn't take its place.
  const [chosen, choose] = useState(replays[0]!);
  // The same draft has the same key, so that a second attempt after a lost answer makes no second clip.
  const attempt = useRef<{ draft: string; key: string }>(undefined);

  async function publish(draft: ClipDraft) {
    const content = JSON.stringify([chosen.id, draft]);
    if (attempt.current?.draft !== content) attempt.current = { draft: content, key: crypto.randomUUID() };
    setPublishing(true);
    const answer = await clipsService.create(chosen.id, draft, attempt.current.key);
    setPublishing(false);
    if (answer.ok) {
      attempt.current = undefined;
      created.add(answer.data.id, draft.title || chosen.title);
      setCutting(false);
      tellOwnClip();
    }
    return answer;
  }

  if (!isCutting) {
    return (
      <Dialog
        open
        title={t('creator.title')}
        actions={<Button onClick={() => setCutting(true)}>{t('creator.another')}</Button>}
        onClose={onClose}
      >
        <CreatedClips clips={created.clips} onClip={onClip} />
      </Dialog>
    );
  }
  return (
    <Dialog
      open
      dismissable={!isPublishing}
      ignoresPressBeside
      className="clips-editor-dialog"
      title={t('editor.title')}
      onClose={onClose}
    >
      {replays.length > 1 && (
        <Field label={t('creator.replay')}>
          <Select
            value={chosen.id}
            options={replays.map(replay => ({
              value: replay.id,
              label: `${replay.title} · ${describeRecording(replay, locale)}`,
            }))}
            disabled={isPublishing}
            onChange={chosenId => choose(replays.find(({ id }) => id === chosenId)!)}
          />
        </Field>
      )}
      <ClipEditor
        key={chosen.id}
        source={chosen}
        resolvePreview={signal => clipsService.replayPlayback(chosen.id, null, signal)}
        onPublish={publish}
        onCancel={() => (created.clips.length ? setCutting(false) : onClose())}
      />
    </Dialog>
  );
}
