import { type ContextMenuParams, Menu, type MenuItemConstructorOptions, type WebContents } from 'electron';
import { translateMain } from '../texts/mainLocale.ts';

type Clicked = Pick<ContextMenuParams, 'isEditable' | 'selectionText' | 'dictionarySuggestions'> & {
  editFlags: Pick<ContextMenuParams['editFlags'], 'canCut' | 'canCopy' | 'canPaste'>;
};

/** Electron shows nothing by itself when somebody right-clicks a text. Where the page has a menu of its own, that one comes. */
export function offerTextMenu(page: WebContents) {
  page.on('context-menu', (_event, clicked) => {
    const items = textMenu(clicked, word => page.replaceMisspelling(word));
    if (items.length) Menu.buildFromTemplate(items).popup();
  });
}

export function textMenu(clicked: Clicked, correct: (word: string) => void): MenuItemConstructorOptions[] {
  const { isEditable, selectionText, dictionarySuggestions, editFlags } = clicked;
  const copy = { role: 'copy', label: translateMain('text.copy'), enabled: editFlags.canCopy } as const;
  if (!isEditable) return selectionText.trim() ? [copy] : [];
  return [
    ...dictionarySuggestions.map(word => ({ label: word, click: () => correct(word) })),
    ...(dictionarySuggestions.length ? [{ type: 'separator' } as const] : []),
    { role: 'cut', label: translateMain('text.cut'), enabled: editFlags.canCut },
    copy,
    { role: 'paste', label: translateMain('text.paste'), enabled: editFlags.canPaste },
  ];
}
