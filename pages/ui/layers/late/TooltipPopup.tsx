import { Tooltip as Base } from '@base-ui/react/tooltip';
import { useEffect, useState } from 'react';
import type { Side } from '../Tooltip.tsx';
import { leaveEscapeToStack } from '../useLayer.ts';
import '../Tooltip.css';

/** Says what the element's `data-tooltip` says. */
export function TooltipPopup({ target }: { target: HTMLElement | null }) {
  const text = useTextOf(target);
  return (
    <Base.Root open={text !== undefined} onOpenChange={(_, details) => void leaveEscapeToStack(details)}>
      <Base.Portal>
        <Base.Positioner
          className="ui-tooltip-place"
          anchor={target}
          side={(target?.dataset.tooltipSide as Side | undefined) ?? 'bottom'}
          sideOffset={6}
        >
          <Base.Popup className="ui-tooltip" aria-hidden="true">
            {text}
          </Base.Popup>
        </Base.Positioner>
      </Base.Portal>
    </Base.Root>
  );
}

/** It may change, or no longer hold, while the pointer rests there. */
function useTextOf(target: HTMLElement | null): string | undefined {
  const [, redraw] = useState<unknown>();
  useEffect(() => {
    const observer = new MutationObserver(redraw);
    if (target) observer.observe(target, { attributeFilter: ['data-tooltip'] });
    return () => observer.disconnect();
  }, [target]);
  return target?.dataset.tooltip;
}
