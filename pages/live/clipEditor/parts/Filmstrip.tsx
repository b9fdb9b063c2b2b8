import { useEffect, useRef } from 'react';

interface FilmstripProps {
  /** Of the whole recording, in this page's memory. */
  url: string;
  /** Both in milliseconds. */
  from: number;
  span: number;
}

/** While the timeline is drawn along, its pictures wait. */
const pause = 200;

/** Pictures of the recording below the timeline: most people find a moment by what was to be seen. */
export function Filmstrip({ url, from, span }: FilmstripProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    const film = document.createElement('video');
    const drawing = new AbortController();
    const timer = setTimeout(() => void drawStrip(canvas.current!, film, url, from, span, drawing.signal), pause);
    return () => {
      clearTimeout(timer);
      drawing.abort();
      film.removeAttribute('src');
    };
  }, [url, from, span]);
  return <canvas ref={canvas} />;
}

const once = (film: HTMLVideoElement, event: 'loadeddata' | 'seeked') =>
  new Promise(resolve => film.addEventListener(event, resolve, { once: true }));

async function drawStrip(
  canvas: HTMLCanvasElement,
  film: HTMLVideoElement,
  url: string,
  from: number,
  span: number,
  signal: AbortSignal,
): Promise<void> {
  film.muted = true;
  film.src = url;
  await once(film, 'loadeddata');
  if (signal.aborted) return;
  canvas.width = canvas.clientWidth * devicePixelRatio;
  canvas.height = canvas.clientHeight * devicePixelRatio;
  const sheet = canvas.getContext('2d');
  const width = (canvas.height * film.videoWidth) / film.videoHeight;
  const count = Math.ceil(canvas.width / width);
  for (let place = 0; place < count && !signal.aborted; place++) {
    film.currentTime = (from + (span * (place + 0.5)) / count) / 1000;
    await once(film, 'seeked');
    sheet?.drawImage(film, place * width, 0, width, canvas.height);
  }
}
