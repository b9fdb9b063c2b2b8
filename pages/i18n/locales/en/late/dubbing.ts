/**
 * Holds the English text for setting up a dubbing voice: consent notice, verification text read
 * aloud, recording, training and removal. `as const` makes each string its own literal type, so
 * keys and wording can be checked at compile time.
 */
export const dubbing = {
  about:
    'Record your own voice only. Corvela sends the samples to ElevenLabs for ownership verification and training. At least 30 minutes are required. Each broadcast requires separate consent.',
  begin: 'Start setup',
  challenge: 'Get verification text',
  failed: 'Could not complete the step. Check microphone access or try again.',
  language: 'Your voice speaks',
  notOpen: 'Dubbing isn’t open to you yet.',
  read: 'Read the text in the image aloud in your own voice.',
  ready: 'Your voice is ready for dubbing.',
  record: 'Record',
  refresh: 'Check status',
  remove: 'Remove my voice',
  removeAsk: 'Remove your voice model and samples?',
  send: 'Send recording',
  stop: 'Stop recording',
  title: 'Set up your dubbing voice',
  train: 'Train voice',
} as const;
