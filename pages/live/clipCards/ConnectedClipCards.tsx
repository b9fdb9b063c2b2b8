/*
 * Takes the loaded clips of one surface, lays the person's own reactions over them and draws a
 * card for each of the first few. Cards report presses back here, where they become navigation, a
 * reaction, a shared link or an open discussion. Only the id of the discussed clip is kept, so its
 * panel is drawn from the same up-to-date items as the cards.
 */
import { useState } from 'react';
import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { ClipDiscussionPanel } from '../clips/ClipDiscussionPanel.tsx';
import { useClipEventSender } from '../clips/clipEvents.ts';
import type { ClipSurface } from '../clips/clipRecords.ts';
import { openReplay } from '../clips/openReplay.ts';
import { useClipLibrary } from '../clips/useClipLibrary.ts';
import { useClipReactions } from '../clips/useClipReactions.ts';
import { shareClip } from '../clipViewer/shareClip.ts';
import { clipsText } from '../texts/clipsText.ts';
import { ClipCard } from './ClipCard.tsx';
import './ConnectedClipCards.css';

interface ConnectedClipCardsProps {
  surface: ClipSurface;
  subject?: string;
}

/**
 * An upper bound: of five loaded clips the first three appear, of two both.
 */
export const mostCards = 3;

/** The first clips of a feed, a place or a person, side by side. Nothing where there are none. */
export function ConnectedClipCards({ surface, subject }: ConnectedClipCardsProps) {
  const { t } = clipsText.useTexts();
  const shell = useShell();
  const { page } = useClipLibrary(surface, subject);
  const send = useClipEventSender();
  const reactions = useClipReactions();
  const [discussedId, setDiscussedId] = useState<string>();
  const clips = page.items.slice(0, mostCards).map(reactions.withChanges);
  // Searched among the shown clips only, so the panel disappears when its clip is no longer one of
  // them.
  const discussed = clips.find(({ id }) => id === discussedId);
  if (!clips.length) return null;
  return (
    <div className="clips-cards">
      {clips.map(clip => (
        <ClipCard
          key={clip.id}
          item={clip}
          onEvent={send}
          onOpen={() => void shell.navigation.open({ view: 'clips', clipId: clip.id })}
          onCreator={() => void openProfile(shell, clip.creatorId)}
          onOpenReplay={({ replayId }) => {
            // Sent before the check below, so the click counts even when the clip has no
            // `replayId` to open.
            send(clip, 'FULL_BROADCAST_CLICK');
            if (replayId) void openReplay(shell, { id: replayId }, clip.id);
          }}
          actions={{
            onLike: reactions.like,
            onSave: reactions.save,
            onShare: () => void shareClip(clip.id, t('linkCopied')),
            // A second press on the same card closes the panel; a press on another card moves it
            // there, and the panel's key gives that clip a fresh one.
            onComments: () => setDiscussedId(clip.id === discussedId ? undefined : clip.id),
          }}
        />
      ))}
      {discussed && (
        <ClipDiscussionPanel
          key={discussed.id}
          item={discussed}
          onComment={() => reactions.comment(discussed)}
          onClose={() => setDiscussedId(undefined)}
        />
      )}
    </div>
  );
}
