export type OtherSounds = ReturnType<typeof createOtherSounds>;

const isHeard = (media: EventTarget | null): media is HTMLMediaElement =>
  media instanceof HTMLMediaElement && !media.paused && !media.muted && media.volume > 0;

/** Clips, films and recordings that screens of this page play. The player's own sound stands in no page. */
export function createOtherSounds(page: Document) {
  return {
    /** Tells when one begins to be heard. Answers how to stop. */
    follow(onHeard: () => void): () => void {
      const following = new AbortController();
      const check = ({ target }: Event) => isHeard(target) && onHeard();
      // They don't bubble.
      const how = { capture: true, signal: following.signal };
      page.addEventListener('play', check, how);
      page.addEventListener('volumechange', check, how);
      return () => following.abort();
    },
    silence(): void {
      for (const media of page.querySelectorAll<HTMLMediaElement>('audio, video')) if (isHeard(media)) media.pause();
    },
  };
}
