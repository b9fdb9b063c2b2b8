import { Tooltip as Base } from '@base-ui/react/tooltip';
import type { Side } from '../Tooltip.tsx';
import { leaveEscapeToStack } from '../useLayer.ts';
import '../Tooltip.css';

/** Says what the element's `data-tooltip` says. */
export const TooltipPopup = ({ target }: { target: HTMLElement | null }) => (
  <Base.Root open={target !== null} onOpenChange={(_, details) => void leaveEscapeToStack(details)}>
    <Base.Portal>
      <Base.Positioner
        className="ui-tooltip-place"
        anchor={target}
        side={(target?.dataset.tooltipSide as Side | undefined) ?? 'bottom'}
        sideOffset={6}
      >
        <Base.Popup className="ui-tooltip" aria-hidden="true">
          {target?.dataset.tooltip}
        </Base.Popup>
      </Base.Positioner>
    </Base.Portal>
  </Base.Root>
);
