import { createStore, type ReadableStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { type BrokenPart, Contained } from './Contained.tsx';
import type { Load } from './feature.ts';
import { isKept, type Kept } from './kept.ts';
import { Lazy } from './Lazy.tsx';
import { useShell } from './ShellProvider.tsx';
import type { Slot } from './slot.ts';

/** A piece of the screen that a feature adds to a place in somebody else's. */
export interface Piece<Props extends object = object> {
  readonly name: string;
  readonly load: Load<Props>;
  /** Without it the piece is always there. Its code loads when it first holds. */
  readonly when?: ReadableStore<boolean> | Kept<ReadableStore<boolean>>;
}

const always = createStore(true);

function ShownPiece<Props extends object>({ piece, props }: { piece: Piece<Props>; props: Props }) {
  const { use } = useShell();
  const { when = always } = piece;
  return useStoreValue(isKept(when) ? use(when) : when) ? <Lazy load={piece.load} props={props} /> : null;
}

interface SlotPlaceProps<Props extends object, Mark> {
  slot: Slot<Piece<Props> & Mark>;
  props: Props;
  /** Leaves out the others, where one slot serves several places. */
  which?: (piece: Piece<Props> & Mark) => boolean;
  /** What stands in place of a piece that fails; a card that offers to try again, unless something else is given. */
  broken?: BrokenPart;
}

/** Shows, in their order, the pieces that features add to this slot. */
export function SlotPlace<Props extends object, Mark = unknown>({
  slot,
  props,
  which = () => true,
  broken,
}: SlotPlaceProps<Props, Mark>) {
  const pieces = useShell().features.entriesOf(slot).filter(which);
  return pieces.map(piece => (
    <Contained key={piece.name} part={`${slot.name}.${piece.name}`} broken={broken}>
      <ShownPiece piece={piece} props={props} />
    </Contained>
  ));
}
