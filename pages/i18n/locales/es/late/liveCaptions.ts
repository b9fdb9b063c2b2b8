/*
 * Provides Spanish wording for live captions, translation and AI dubbing of a broadcast, covering
 * both the broadcaster's consent and the viewer's choice of audio and text. It is static data
 * checked against the English type.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { liveCaptions as english } from '../../en/late/liveCaptions.ts';

/**
 * Captions and dubbing have separate consent texts, agree and dubAgree, because the second also
 * covers use of the voice model. The stop label announces two effects, ending captions and
 * withdrawing permission, and should not be shortened to one. A language of "Español" makes
 * audioDubbed read "Español · doblaje con IA".
 */
export const liveCaptions = {
  agree: 'Permito este tratamiento en esta emisión.',
  ai: 'Subtítulos de IA · pueden contener errores',
  audio: 'Audio de la emisión',
  audioDubbed: '{{language}} · doblaje con IA',
  audioOriginal: 'Audio original',
  dubAgree:
    'Permito que lo que digo se traduzca y se doble con mi modelo de voz verificado durante esta emisión. Puedo retirar el permiso al detenerlo.',
  enable: 'Permitir subtítulos en esta emisión',
  language: 'Idioma hablado',
  notice:
    'OpenAI procesará tu micrófono y el audio compartido para crear subtítulos y traducciones. Solo se incluye el audio de tu emisión. Corvela no guarda ni el audio ni los subtítulos.',
  off: 'Activa la traducción en directo en Ajustes → Idioma y región.',
  original: 'Mostrar original',
  start: 'Iniciar subtítulos',
  stillRunning: 'Los subtítulos siguen activos. Terminan en cuanto vuelva la conexión.',
  stop: 'Detener los subtítulos y retirar el permiso',
  title: 'Traducción en directo',
  translated: 'Mostrar traducción',
  unavailable: 'La traducción en directo no está disponible ahora mismo.',
  wait: 'Esperando los subtítulos en directo…',
} satisfies Translation<typeof english>;
