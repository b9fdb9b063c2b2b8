/*
 * Two text fields for an item that has a title and a description, both controlled by the caller.
 */
import { EditorTextField } from '../fields/EditorTextField.tsx';
import { productText } from '../productText.ts';

interface WordsFieldsProps {
  title: string;
  description: string;
  /**
   * Each field sends its own key only, so the caller has to merge the change; replacing the item
   * with it would lose the other text.
   */
  onChange(change: { title?: string; description?: string }): void;
}

/** What an item says: a title, and as many words as it takes. */
export function WordsFields({ title, description, onChange }: WordsFieldsProps) {
  const { t } = productText.useTexts();
  return (
    <>
      <EditorTextField
        required
        label={t('item.title')}
        value={title}
        longest={240}
        onChange={title => onChange({ title })}
      />
      <EditorTextField
        lines
        label={t('item.description')}
        value={description}
        longest={20_000}
        onChange={description => onChange({ description })}
      />
    </>
  );
}
