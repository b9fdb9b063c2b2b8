/**
 * Gives the English wording for live captions, translation and AI dubbing in a broadcast. Captions
 * and dubbing have separate consent sentences, `agree` and `dubAgree`, and `stop` names withdrawal
 * as part of stopping, which `dubAgree` relies on. With `language` set to "Deutsch", `audioDubbed`
 * reads "Deutsch · AI dubbing".
 */
export const liveCaptions = {
  agree: 'I allow this processing for this broadcast.',
  ai: 'AI subtitles · may contain errors',
  audio: 'Broadcast audio',
  audioDubbed: '{{language}} · AI dubbing',
  audioOriginal: 'Original audio',
  dubAgree:
    'I allow my microphone speech to be translated and dubbed with my verified voice model during this broadcast. I can withdraw consent with Stop.',
  enable: 'Allow captions for this broadcast',
  language: 'Spoken language',
  notice:
    'Your microphone and shared audio will be processed by OpenAI to create subtitles and translations. Only your broadcast audio is included. Audio and subtitles are not saved by Corvela.',
  off: 'Enable live translation in Settings → Language & Region.',
  original: 'Show original',
  start: 'Start subtitles',
  stillRunning: 'Captions are still running. They end as soon as the connection is back.',
  stop: 'Stop captions and withdraw consent',
  title: 'Live translation',
  translated: 'Show translation',
  unavailable: 'Live translation is temporarily unavailable.',
  wait: 'Waiting for live subtitles…',
} as const;
