/*
 * Lists freshly cut clips, each with what its state allows. A clip still being made says so, a
 * playable one gets buttons to watch and share it, and one that is neither is shown as failed. The
 * list is a polite live region, so a screen reader can announce when a state changes.
 */
import { Button } from '#ui/controls/Button.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { isBeingMade, isPlayableClipState } from '../../clips/clipMedia.ts';
import { shareClip } from '../../clipViewer/shareClip.ts';
import { clipScreensText } from '../../texts/clipScreensText.ts';
import { clipsText } from '../../texts/clipsText.ts';
import type { CreatedClip } from './useCreatedClips.ts';

/**
 * The states come from the parent; nothing is fetched here, so a row changes only when new `clips`
 * are passed in.
 */
interface CreatedClipsProps {
  clips: readonly CreatedClip[];
  onClip: (clipId: string) => void;
}

/** What has become of the clips that were just cut. */
export function CreatedClips({ clips, onClip }: CreatedClipsProps) {
  const { t } = clipScreensText.useTexts();
  // The words for sharing belong to another set of texts, and `t` is already taken.
  const { t: words } = clipsText.useTexts();
  return (
    <ul aria-live="polite">
      {clips.map(clip => (
        <li key={clip.id}>
          <ListRow
            title={clip.title}
            detail={
              isBeingMade(clip.state)
                ? t('creator.processing')
                : !isPlayableClipState(clip.state) && t('creator.failed')
            }
            end={
              isPlayableClipState(clip.state) && (
                <span className="clips-created-acts">
                  <Button size="s" icon="play" onClick={() => onClip(clip.id)}>
                    {t('creator.watch')}
                  </Button>
                  <Button
                    size="s"
                    kind="quiet"
                    icon="link"
                    onClick={() => void shareClip(clip.id, words('linkCopied'))}
                  >
                    {words('card.share')}
                  </Button>
                </span>
              )
            }
          />
        </li>
      ))}
    </ul>
  );
}
