import { type ReactNode, useEffect, useRef } from 'react';
import { Sheet } from '#ui/layout/Sheet.tsx';
import './SetupFrame.css';

interface SetupFrameProps {
  label: string;
  className: string;
  /** Each step begins at its top. */
  step: string;
  /** Of the page, whose heading has it too, with `-heading`. */
  pageId?: string;
  onGoOn: () => void;
  /** Where one is, on the ground beside the sheet. */
  path: ReactNode;
  /** The way back and forward. */
  foot: ReactNode;
  /** Shows what a choice does. */
  view: ReactNode;
  children: ReactNode;
}

/** The steps on the ground, a page of choices, and a picture that runs out of the sheet's edge. */
export function SetupFrame({ label, className, step, pageId, onGoOn, path, foot, view, children }: SetupFrameProps) {
  const body = useRef<HTMLElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each step begins at its top
  useEffect(() => {
    const first = body.current?.querySelector<HTMLElement>('[data-first-focus]') ?? body.current?.querySelector('h1');
    first?.focus();
    body.current?.scrollTo(0, 0);
  }, [step]);

  return (
    <main className={`account-setup ${className}`} aria-label={label}>
      {path}
      <Sheet>
        <form
          onSubmit={event => {
            event.preventDefault();
            // A dialog over it has a form of its own, which React reports here as well.
            if (event.target === event.currentTarget) onGoOn();
          }}
          // A new step begins at its heading. From there Enter goes on, as it does from a field.
          onKeyDown={({ key, target, currentTarget }) => {
            if (key !== 'Enter' || !(target instanceof HTMLHeadingElement)) return;
            currentTarget.querySelector<HTMLButtonElement>('[type="submit"]')?.click();
          }}
        >
          <section
            ref={body}
            id={pageId}
            className="account-setup-body"
            data-step={step}
            aria-labelledby={pageId && `${pageId}-heading`}
          >
            {children}
          </section>
          {foot}
        </form>
        {view}
      </Sheet>
    </main>
  );
}
