import { type KeyboardEvent, useRef, useState } from 'react';
import { toLatin } from '#shell/keyboard/keyCombination.ts';
import { seek, type Trim } from './trim.ts';

const writing = 'input:not([type="range"]), textarea, select, [contenteditable]:not([contenteditable="false"])';

/** Ties the film of the preview to the clip that is cut from it: `show` moves both, and playing stays between its ends. */
export function usePreviewPlayer(trim: Trim, setTrim: (change: (last: Trim) => Trim) => void) {
  const video = useRef<HTMLVideoElement>(null);
  const [isPlaying, setPlaying] = useState(false);

  function show(next: Trim) {
    setTrim(() => next);
    const film = video.current;
    if (film && film.readyState >= film.HAVE_METADATA) film.currentTime = next.playhead / 1000;
  }
  function play() {
    if (trim.playhead < trim.startMs || trim.playhead >= trim.endMs) show(seek(trim, trim.startMs));
    // Refused, it stands still, and the button says so.
    video.current?.play().catch(() => setPlaying(false));
  }
  const pause = () => video.current?.pause();
  const toggle = () => (isPlaying ? pause() : play());

  function followFilm() {
    const film = video.current;
    if (!film || film.paused) return;
    const time = film.currentTime * 1000;
    if (time >= trim.endMs) film.pause();
    setTrim(last => seek(last, Math.min(time, last.endMs)));
  }

  function onKeyDown(event: KeyboardEvent) {
    const { ctrlKey, metaKey, altKey, target } = event;
    if (!video.current || ctrlKey || metaKey || altKey || (target as Element).closest(writing)) return;
    const letter = toLatin(event).toLowerCase();
    if (letter === 'l') play();
    else if (letter === 'k') pause();
    else if (letter === 'j') {
      pause();
      show(seek(trim, Math.max(trim.startMs, trim.playhead - 5000)));
    }
  }

  return { video, isPlaying, setPlaying, show, toggle, followFilm, onKeyDown };
}
