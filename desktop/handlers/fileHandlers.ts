import { stat } from 'node:fs/promises';
import { basename } from 'node:path';
import { clipboard, dialog, shell } from 'electron';
import { type FileRequests, MAX_CLIPBOARD_TEXT_LENGTH } from '../contract/exchanges/fileExchanges.ts';
import { isTextExportFilename } from '../contract/files/fileNames.ts';
import { type Caller, type Handlers, Refusal } from '../exchanges/handlers.ts';
import { imageMimeByExtension, readSelectedImage } from '../files/readSelectedImage.ts';
import { saveTextFile } from '../files/saveTextFile.ts';
import { isSafeSelectedFilePath } from '../files/selectedFilePath.ts';
import { resolveSafeOpenPath } from '../settings/safeOpenPath.ts';
import { translateMain } from '../texts/mainLocale.ts';

const mostImages = 4;
const imageExtensions = Object.keys(imageMimeByExtension).map(name => name.slice(1));

export const fileHandlers: Handlers<Exclude<keyof FileRequests, 'externalOpenUrl'>> = {
  async filePickImages(caller) {
    const { canceled, filePaths } = await dialog.showOpenDialog(windowOf(caller), {
      title: translateMain('file.chooseImage'),
      properties: ['openFile'],
      filters: [{ name: translateMain('file.images'), extensions: imageExtensions }],
    });
    if (canceled) return { canceled, files: [] };
    checkAgain(caller);
    const files = await Promise.all(filePaths.slice(0, mostImages).map(readSelectedImage));
    return { canceled, files: files.filter(file => file !== null) };
  },

  async fileSaveText(caller, { defaultPath, content }) {
    const { canceled, filePath } = await dialog.showSaveDialog(windowOf(caller), {
      title: translateMain('file.save'),
      ...(defaultPath && { defaultPath }),
      filters: [{ name: translateMain('file.text'), extensions: ['txt', 'json', 'log'] }],
    });
    if (canceled || !filePath) return { canceled: true };
    checkAgain(caller);
    if (!isSafeSelectedFilePath(filePath) || !isTextExportFilename(basename(filePath)))
      throw new Refusal('SAVE_TEXT_FAILED');
    await saveTextFile(filePath, content);
    return { canceled: false };
  },

  clipboardReadText: async () => ({ text: (await clipboard.readText()).slice(0, MAX_CLIPBOARD_TEXT_LENGTH) }),
  clipboardWriteText: async (_caller, text) => clipboard.writeText(text),

  async appOpenPath(_caller, target) {
    const path = resolveSafeOpenPath(target);
    if (!isSafeSelectedFilePath(path) || !(await stat(path)).isDirectory()) throw new Refusal('OPEN_PATH_FAILED');
    const trouble = await shell.openPath(path);
    if (trouble) throw new Error(trouble);
    return { target };
  },
};

function windowOf({ window }: Caller) {
  if (!window) throw new Refusal('UNTRUSTED_IPC_SENDER');
  return window;
}

/** While the dialog was open, the page may have gone elsewhere. */
function checkAgain(caller: Caller) {
  if (!caller.isStillTrusted()) throw new Refusal('UNTRUSTED_IPC_SENDER');
}
