const { contextBridge, ipcRenderer } = require('electron');

globalThis.secret = 'only the preload script sees this';

contextBridge.exposeInMainWorld('bridge', {
  path: process.argv.find(argument => argument.startsWith('--path='))?.slice('--path='.length),
  call: (channel, ...values) => ipcRenderer.invoke(channel, ...values),
  onPush(listener) {
    const hear = (_event, value) => listener(value);
    ipcRenderer.on('push', hear);
    return () => ipcRenderer.removeListener('push', hear);
  },
  isSame: (one, other) => one === other,
  add: (one, other) => one + other,
  fail() {
    throw new RangeError('too far');
  },
});
