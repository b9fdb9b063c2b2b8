import {
  cloneElement,
  type HTMLAttributes,
  type ReactElement,
  type RefAttributes,
  useEffect,
  useId,
  useRef,
  useState,
} from 'react';
import { hoverCardMachine, hoverCardOpenDelay } from '../text/hoverCardMachine.ts';
import { OpenHoverCard } from './mentions/OpenHoverCard.tsx';

interface MentionHoverCardProps {
  userId: string;
  handle: string;
  /** The link or button with the person's name or face. */
  children: ReactElement<HTMLAttributes<HTMLElement> & RefAttributes<HTMLElement>>;
}

const longPress = 500;
const timers = {
  set: (action: () => void, milliseconds: number) => window.setTimeout(action, milliseconds),
  clear: (timer: number) => window.clearTimeout(timer),
};

/** A small profile beside a person's name: for a resting pointer, a long touch and the keyboard's focus. */
export function MentionHoverCard({ userId, handle, children }: MentionHoverCardProps) {
  const id = useId();
  const chip = useRef<HTMLElement>(null);
  const card = useRef<HTMLDivElement>(null);
  const [machine] = useState(() => hoverCardMachine(timers));
  const [phase, setPhase] = useState(machine.phase);
  const touch = useRef<number>(undefined);
  const isOpen = phase === 'open';
  useEffect(() => {
    machine.subscribe(setPhase);
    return () => {
      timers.clear(touch.current ?? 0);
      machine.reset();
    };
  }, [machine]);

  /** Closes the card. A focus inside it goes back to the name. */
  function dismiss() {
    if (card.current?.contains(document.activeElement)) chip.current?.focus();
    machine.escape();
  }
  const endTouch = () => timers.clear(touch.current ?? 0);
  const marks = { 'data-phase': phase, 'data-open-delay': hoverCardOpenDelay };

  return (
    <>
      {cloneElement(children, {
        ref: chip,
        'aria-expanded': isOpen,
        'aria-controls': isOpen ? id : undefined,
        ...marks,
        onPointerEnter: ({ pointerType }) => pointerType !== 'touch' && machine.pointerEnterChip(),
        onPointerLeave: ({ pointerType }) => (pointerType === 'touch' ? endTouch() : machine.pointerLeaveChip()),
        onPointerDown({ pointerType }) {
          if (pointerType === 'touch') touch.current = timers.set(machine.longPress, longPress);
        },
        onPointerUp: endTouch,
        onPointerCancel: endTouch,
        onFocus({ currentTarget, relatedTarget }) {
          // Whoever is led back, from the card or from the profile, has seen who it is.
          const isBack = !relatedTarget || card.current?.contains(relatedTarget);
          // A press gives the focus too, but it leads to the profile.
          if (!isBack && currentTarget.matches(':focus-visible')) machine.focus();
        },
        onBlur: ({ relatedTarget }) => card.current?.contains(relatedTarget) || machine.blur(),
        onClick(event) {
          machine.escape();
          children.props.onClick?.(event);
        },
      })}
      {isOpen && (
        <OpenHoverCard
          id={id}
          userId={userId}
          handle={handle}
          chip={chip}
          card={card}
          machine={machine}
          onDismiss={dismiss}
        />
      )}
    </>
  );
}
