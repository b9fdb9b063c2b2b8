import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { AuthHero } from './scenery/AuthHero.tsx';
import { LoginBackgroundAnimation } from './scenery/LoginBackgroundAnimation.tsx';
import './AuthFrame.css';

/** By their numbers, tests of packaged applications know the steps before the workspace. */
const frameNumbers = {
  signIn: 1,
  registration: 2,
  emailConfirmation: 3,
  recovery: 8,
  recoverySent: 9,
  secondFactor: 11,
  offline: 12,
  tooYoung: 13,
  sessionEnded: 14,
  tooManyTries: 15,
  linkedElsewhere: 16,
};

interface AuthFrameProps {
  name?: keyof typeof frameNumbers;
  label?: string;
  hasHero?: boolean;
  children: ReactNode;
}

/** The first screen of a start shows its words before the picture behind them, which takes as long to draw. */
let hasScenery = false;

/** In milliseconds: without a graphics card, drawing the words goes on so long after the page has handed them over. */
const drawingTime = 50;

/**
 * What all screens share that stand before or in place of the workspace. The focus begins on the element marked `data-first-focus`, else
 * on the heading, so that whoever doesn't see a change of screens hears of it.
 */
export function AuthFrame({ name, label, hasHero = false, children }: AuthFrameProps) {
  const frame = useRef<HTMLElement>(null);
  const [showsScenery, setShowsScenery] = useState(hasScenery);
  useEffect(() => {
    if (showsScenery) return;
    let timer: ReturnType<typeof setTimeout>;
    const drawing = requestAnimationFrame(() => {
      timer = setTimeout(() => {
        hasScenery = true;
        setShowsScenery(true);
      }, drawingTime);
    });
    return () => {
      cancelAnimationFrame(drawing);
      clearTimeout(timer);
    };
  }, [showsScenery]);
  useLayoutEffect(() => {
    const first =
      frame.current?.querySelector<HTMLElement>('[data-first-focus]') ??
      frame.current?.querySelector<HTMLElement>('h1, h2');
    first?.focus();
  }, []);
  return (
    <main
      ref={frame}
      className="shell-auth-frame"
      data-auth-frame={name && frameNumbers[name]}
      data-hero={hasHero}
      aria-label={label}
    >
      {showsScenery && <LoginBackgroundAnimation />}
      <div>
        {hasHero && <AuthHero />}
        {children}
      </div>
    </main>
  );
}
