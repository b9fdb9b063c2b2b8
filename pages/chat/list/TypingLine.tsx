import { useTranslation } from '#i18n/translation/useTranslation.ts';
import './TypingLine.css';

/** Who is writing; nothing while nobody is. */
export function useTypingText(names: readonly string[]): string | undefined {
  const { t } = useTranslation('messaging');
  const [first, second, ...others] = names;
  if (first === undefined) return undefined;
  if (second === undefined) return t('channel.typingOne', { name: first });
  if (!others.length) return t('channel.typingTwo', { first, second });
  return t('channel.typingMany', { first, second, count: others.length });
}

/** Stands there without a text as well, so that its words are heard once they come. */
export function TypingLine({ text }: { text: string | undefined }) {
  return (
    <p className="chat-typing" role="status">
      {text && (
        <>
          <span aria-hidden="true">
            <i />
            <i />
            <i />
          </span>
          {text}
        </>
      )}
    </p>
  );
}
