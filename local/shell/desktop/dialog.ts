/*
 * Answers dialogs without showing them. Each question is recorded, then takes the oldest answer
 * that waits for its kind, or counts as cancelled if none waits. The answers live in this module,
 * so one that isn't used stays for the next dialog of that kind.
 */
import type {
  Dialog,
  MessageBoxOptions,
  MessageBoxReturnValue,
  OpenDialogReturnValue,
  SaveDialogReturnValue,
} from 'electron';
import { nameGaps } from '../namedGaps.ts';
import { record } from './records.ts';

export interface DialogAnswers {
  showOpenDialog: OpenDialogReturnValue;
  showSaveDialog: SaveDialogReturnValue;
  showMessageBox: MessageBoxReturnValue;
}

const answers: { [Name in keyof DialogAnswers]?: DialogAnswers[Name][] } = {};

/** A test decides what the next dialog of a kind answers. Any other dialog is cancelled. */
export function answerDialog<Name extends keyof DialogAnswers>(name: Name, answer: DialogAnswers[Name]) {
  const waiting: DialogAnswers[Name][] = answers[name] ?? [];
  Object.assign(answers, { [name]: [...waiting, answer] });
}

/**
 * One object carries the fields of all three kinds, so the caller needn't tell them apart.
 */
function cancelled(
  options: Partial<MessageBoxOptions>,
): OpenDialogReturnValue & SaveDialogReturnValue & MessageBoxReturnValue {
  const labels = options.buttons ?? [];
  // No match gives -1, which Math.max below turns into the first button. ['Delete', 'Cancel']
  // answers 1 and ['OK'] answers 0, but a given cancelId wins, even when it is 0.
  const named = labels.findIndex(label => /^(cancel|no)$/i.test(label));
  return {
    canceled: true,
    filePath: '',
    filePaths: [],
    response: options.cancelId ?? Math.max(named, 0),
    checkboxChecked: options.checkboxChecked ?? false,
  };
}

export async function askDialog<Name extends keyof DialogAnswers>(
  name: Name,
  options: object,
): Promise<DialogAnswers[Name]> {
  record(`dialog.${name}`, options);
  // Taking the answer out of the list makes it count once; an empty list gives undefined and so
  // falls through to the cancelled answer.
  return answers[name]?.shift() ?? cancelled(options);
}

/** The parent window may be left out. */
const show =
  <Name extends keyof DialogAnswers>(name: Name) =>
  (...parameters: object[]) =>
    askDialog(name, parameters.at(-1) ?? {});

export const dialog = nameGaps('dialog', {
  showOpenDialog: show('showOpenDialog'),
  showSaveDialog: show('showSaveDialog'),
  showMessageBox: show('showMessageBox'),
  showErrorBox: (title: string, content: string) => record('dialog.showErrorBox', title, content),
} satisfies Partial<Dialog>);
