import { useEffect, useRef } from 'react';
import type { ScreenCaptureSource } from '#contract/exchanges/captureExchanges.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { nameScreen } from './nameScreen.ts';
import './SourceGrid.css';

interface SourceGridProps {
  sources: readonly ScreenCaptureSource[];
  chosenId: string | undefined;
  onChoose(id: string): void;
  /** After a second press, for those who know what they want. */
  onShare?(): void;
}

const kinds = [
  ['screen', 'picker.screens'],
  ['window', 'picker.windows'],
] as const;

/** Screens first, then windows, each as it looks at the moment. */
export function SourceGrid({ sources, chosenId, onChoose, onShare }: SourceGridProps) {
  const { t } = useTranslation('voice');
  const chosen = useRef<HTMLButtonElement>(null);
  // They are what the dialog is about, and come after it.
  useEffect(() => chosen.current?.focus(), []);
  return kinds.map(([kind, title]) => {
    const some = sources.filter(({ type }) => type === kind);
    if (!some.length) return null;
    return (
      <fieldset key={kind} className="voice-sources">
        <legend>{t(title)}</legend>
        {some.map(({ id, name, thumbnailDataUrl }) => (
          <button
            key={id}
            ref={id === chosenId ? chosen : undefined}
            type="button"
            aria-pressed={id === chosenId}
            onClick={() => onChoose(id)}
            onDoubleClick={onShare}
          >
            {thumbnailDataUrl ? <PageImage src={thumbnailDataUrl} alt="" /> : <Icon name="desktop" size={32} />}
            <span>{nameScreen({ type: kind, name }, t)}</span>
          </button>
        ))}
      </fieldset>
    );
  });
}
