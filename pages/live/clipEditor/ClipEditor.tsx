/*
 * Lets a person choose a stretch of a recording, a format, a title and places to show it, and
 * hands the result to `onPublish` as one draft. The cut lives here as `trim`; the timeline and the
 * keys change it through the preview player, which holds its setter. Whether the draft may be sent
 * is worked out anew in each render from the cut, the excluded ranges and the places. A refusal
 * leaves all choices standing, so the same draft can be sent again.
 */
import { useState } from 'react';
import { useHasLeft } from '#core/loading/useHasLeft.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { pushFailure, useCoreSocialError } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import type { ClipDraft, ClipMedia, ClipReplay } from '../clips/clipRecords.ts';
import { useClipPlayback } from '../clips/useClipPlayback.ts';
import { clipScreensText } from '../texts/clipScreensText.ts';
import { type ClipChoices, ClipFields } from './parts/ClipFields.tsx';
import { CropFrame } from './parts/CropFrame.tsx';
import { computeVerticalCrop } from './parts/crop.ts';
import { Preview } from './parts/Preview.tsx';
import { Timeline } from './parts/Timeline.tsx';
import { beginTrim, isLongEnough, isValidTrim, overlaps } from './parts/trim.ts';
import { usePreviewPlayer } from './parts/usePreviewPlayer.ts';
import './ClipEditor.css';

interface ClipEditorProps {
  /** Another recording needs an editor of its own: give its id as the key. */
  source: ClipReplay;
  resolvePreview: (signal: AbortSignal) => Promise<ClipMedia | null>;
  /** When it is done, its host takes the editor away. */
  onPublish: (draft: ClipDraft) => Promise<ServiceResult>;
  onCancel: () => void;
}

/** Until the recording itself says how wide it is. */
const DEFAULT_SOURCE_ASPECT = 16 / 9;

/** Cuts a clip out of a recording. */
export function ClipEditor({ source, resolvePreview, onPublish, onCancel }: ClipEditorProps) {
  const { t } = clipScreensText.useTexts();
  const explain = useCoreSocialError();
  const hasLeft = useHasLeft();
  // Computed once, when the editor mounts; a later change of `source` doesn't move the cut.
  const [trim, setTrim] = useState(() => beginTrim(source.durationMs));
  // A missing or zero ratio falls back to the default, until `Preview` reports one through
  // `onAspect`. The crop is computed from this value, so a wrong ratio would give an upright clip
  // the wrong width.
  const [aspect, setAspect] = useState(source.sourceAspectRatio || DEFAULT_SOURCE_ASPECT);
  const [position, setPosition] = useState(0.5);
  const [choices, setChoices] = useState<ClipChoices>({
    title: '',
    orientation: '9:16',
    targets: { profile: true, feed: true, community: true },
  });
  const [isBusy, setBusy] = useState(false);
  const [refusal, setRefusal] = useState<string>();
  const player = usePreviewPlayer(trim, setTrim);
  const film = useClipPlayback(source.id, resolvePreview);

  // Undefined when sharing isn't allowed or there is no name, which gives the fields and the line
  // below a single thing to check.
  const communityName = (source.communityShareAllowed && source.communityName) || undefined;
  // Masks the community without touching `choices`, where it starts as true. Otherwise a recording
  // that can't be shared there would count as having a place, and the draft would ask for it.
  const targets = { ...choices.targets, community: choices.targets.community && communityName !== undefined };
  const isUpright = choices.orientation === '9:16';
  const isComplete = isValidTrim(trim, source.excludedRanges) && Object.values(targets).includes(true);
  // Only one fault is shown, and the excluded range goes first: a cut that is both too short and
  // inside such a range is explained by the range. False means that there is nothing to show.
  const fault = overlaps(trim, source.excludedRanges) ? t('editor.excluded') : !isLongEnough(trim) && t('editor.short');

  async function publish() {
    // The button's state isn't enough, since a submit event can reach the form without it.
    // `isBusy` keeps a second submit from sending the draft twice.
    if (!isComplete || isBusy) return;
    setBusy(true);
    setRefusal(undefined);
    const { startMs, endMs } = trim;
    // Only an upright clip is cropped; a 16:9 one carries null.
    const crop = isUpright ? computeVerticalCrop(aspect, position) : null;
    // `title` and `targets` have to come after the spread, so that the trimmed title and the
    // masked places replace the raw ones. A title of spaces goes out empty.
    const answer = await onPublish({ ...choices, title: choices.title.trim(), startMs, endMs, crop, targets });
    setBusy(false);
    // Nothing is reset after a success, because closing the editor is up to the host.
    if (answer.ok) return;
    setRefusal(explain(answer.error));
    // A link may have led them elsewhere, where they would take it for published.
    if (hasLeft()) pushFailure(answer.error);
  }

  return (
    <Form
      className="clips-editor"
      onlyByButton
      aria-label={t('editor.title')}
      onKeyDown={player.onKeyDown}
      onSubmit={event => {
        // Keeps the browser from sending the form itself and loading a new page.
        event.preventDefault();
        void publish();
      }}
    >
      <div>
        <div className="clips-editor-cut">
          <Preview film={film} player={player} playhead={trim.playhead} aspect={aspect} onAspect={setAspect}>
            {isUpright && <CropFrame aspect={aspect} position={position} disabled={isBusy} onChange={setPosition} />}
          </Preview>
          <Timeline
            filmUrl={film?.url}
            trim={trim}
            excluded={source.excludedRanges}
            disabled={isBusy}
            onChange={player.show}
          />
          {fault && (
            <Notice tone="danger" icon="warning">
              {fault}
            </Notice>
          )}
        </div>
        <div className="clips-editor-fields">
          <ClipFields
            choices={choices}
            defaultTitle={t('editor.defaultName', { title: source.title, time: writeDuration(trim.startMs / 1000) })}
            communityName={communityName}
            disabled={isBusy}
            onChange={setChoices}
          />
          {refusal && (
            <Notice tone="danger" icon="warning">
              {refusal}
            </Notice>
          )}
          <footer>
            <Button disabled={isBusy} onClick={onCancel}>
              {t('editor.cancel')}
            </Button>
            <Button type="submit" kind="primary" busy={isBusy} disabled={!isComplete}>
              {t('editor.publish')}
            </Button>
          </footer>
        </div>
      </div>
    </Form>
  );
}
