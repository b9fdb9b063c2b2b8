import { type ComponentProps, type PointerEvent, useEffect, useRef } from 'react';
import './ScrollArea.css';

interface ScrollAreaProps extends ComponentProps<'section'> {
  label?: string;
  /** Its end fades: for columns whose rows run to the edge. */
  overlay?: boolean;
}

/** The element that scrolls what lies in a `ScrollArea`. */
export function scrollerOf(element: Element): HTMLElement {
  const scroller = element.closest<HTMLElement>('.ui-scroll-view');
  if (!scroller) throw new Error('This has to lie in a ScrollArea.');
  return scroller;
}

/**
 * A pane's part that scrolls by itself. The thumb lies over the content and takes no width. `className` and native
 * properties go to the element that scrolls.
 */
export function ScrollArea({ label, overlay, className = '', children, ...rest }: ScrollAreaProps) {
  return (
    <div className="ui-scroll-area" data-overlay={overlay}>
      <section aria-label={label} {...rest} className={`ui-scroll-view ${className}`}>
        <div className="ui-scroll-content">{children}</div>
      </section>
      <Thumb />
    </div>
  );
}

/** The style sheet ties the thumb to the scroll position; scrolling itself runs no script. */
function Thumb() {
  const track = useRef<HTMLDivElement>(null);
  const grip = useRef(0);

  useEffect(() => {
    const { style, previousElementSibling } = track.current!;
    const view = previousElementSibling!;
    const observer = new ResizeObserver(() => {
      // In a long conversation one more message changes nothing to see, and the page would be laid out twice for it.
      const part = `${Math.round((1000 * view.clientHeight) / view.scrollHeight) / 1000}`;
      if (part !== style.getPropertyValue('--part')) style.setProperty('--part', part);
    });
    observer.observe(view);
    observer.observe(view.firstElementChild!);
    return () => observer.disconnect();
  }, []);

  function take(event: PointerEvent<HTMLDivElement>) {
    event.currentTarget.setPointerCapture(event.pointerId);
    grip.current = event.clientY;
  }
  function drag({ currentTarget: thumb, pointerId, clientY }: PointerEvent<HTMLDivElement>) {
    if (!thumb.hasPointerCapture(pointerId)) return;
    const view = track.current!.previousElementSibling!;
    const way = track.current!.clientHeight - thumb.clientHeight;
    view.scrollTop += ((clientY - grip.current) / way) * (view.scrollHeight - view.clientHeight);
    grip.current = clientY;
  }
  return (
    <div ref={track} className="ui-scroll-track" aria-hidden="true">
      <div className="ui-scroll-thumb" onPointerDown={take} onPointerMove={drag} />
    </div>
  );
}
