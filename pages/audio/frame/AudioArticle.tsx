import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { addLayer } from '#ui/surroundings/layerStack.ts';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import './AudioArticle.css';

interface AudioArticleProps {
  title: string;
  /** Says where the way back leads. */
  back: string;
  onBack(): void;
  actions?: ReactNode;
  children: ReactNode;
}

/** An episode or a broadcast, opened from its list. Escape leads back as well. */
export function AudioArticle({ title, back, onBack, actions, children }: AudioArticleProps) {
  const leave = useEffectEvent(() => {
    const field = document.activeElement;
    // What somebody is writing would be lost.
    if (field instanceof HTMLTextAreaElement) field.blur();
    else onBack();
  });
  useEffect(() => addLayer(() => leave()), []);
  useEffect(() => () => returnTo(title), [title]);
  return (
    <Page ref={takeLostFocus} tabIndex={-1} label={title}>
      <PageHeader
        back={
          <Button kind="quiet" icon="arrowLeft" onClick={onBack}>
            {back}
          </Button>
        }
        actions={actions}
      />
      <ScrollArea className="audio-article">
        <article>
          <HeadingLift value={1}>{children}</HeadingLift>
        </article>
      </ScrollArea>
    </Page>
  );
}

/** The list is drawn anew: there the title has the focus again, unless somebody has gone elsewhere. */
function returnTo(title: string): void {
  requestAnimationFrame(() => {
    if (document.activeElement !== document.body) return;
    const titles = document.querySelectorAll<HTMLElement>('main :is(h3, h4) > button');
    Array.from(titles)
      .find(({ textContent }) => textContent === title)
      ?.focus();
  });
}
