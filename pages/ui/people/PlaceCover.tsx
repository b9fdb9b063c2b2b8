import { Picture } from './avatar/Picture.tsx';
import { patternOf } from './cover/patternOf.ts';
import { tintOf } from './tint.ts';
import './PlaceCover.css';

interface PlaceCoverProps {
  /** Decides tint and pattern where there is no picture, or none that loads: the id of the place or person. */
  seed: string;
  picture?: string | null | undefined;
  /** A strip heads a list, a low one a card, a tall one a large card. Those of pages grow with the window. */
  height?: 'strip' | 'low' | 'tall' | 'page' | undefined;
  /** Runs into the surface below. */
  fade?: boolean | undefined;
  /** While a picture is still looked for there is only its tint: a pattern would vanish again in a moment. */
  awaited?: boolean | undefined;
}

/** The face of a place, wherever it goes. It decorates, so it says nothing aloud. */
export const PlaceCover = ({ seed, picture, height = 'strip', fade, awaited }: PlaceCoverProps) => (
  <span className="ui-place-cover" data-height={height} data-fade={fade} data-tint={tintOf(seed)} aria-hidden="true">
    <Picture key={seed} sources={[picture]}>
      {!awaited && <span className="ui-place-pattern" data-pattern={patternOf(seed)} />}
    </Picture>
  </span>
);
