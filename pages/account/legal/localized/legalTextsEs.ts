import type { LocalizedLegalTexts } from './localizedLegalTexts.ts';

export const legalTextsEs: LocalizedLegalTexts = {
  pledge: `## Nuestro compromiso

Corvela la hacemos entre todos, y quien está aquí promete lo siguiente.

1. **Respeto.** Trato a la gente como si estuviéramos cara a cara.
2. **Seguridad.** No amenazo, no asusto ni señalo a nadie.
3. **Igualdad.** No excluyo a nadie por su origen, fe, género, orientación o discapacidad.
4. **Consentimiento.** Cuando alguien dice que no, paro.
5. **Confianza.** Lo que me confían se queda conmigo.
6. **Protección de la infancia.** Nunca callo ante algo que dañe a un menor.
7. **Honestidad.** No me hago pasar por otra persona ni difundo lo que sé que es falso.
8. **Reconocimiento.** Nombro a las personas cuyo trabajo comparto.
9. **Espacio para los demás.** No acaparo una conversación y dejo hablar a otros.
10. **Responsabilidad.** Cuando me equivoco, lo digo y lo arreglo.
11. **Solidaridad.** Me fijo en quién necesita ayuda y lo denuncio cuando hace falta.`,

  guidelines: `## Tolerancia cero

Estas prohibiciones valen en todas partes: en perfiles, mensajes, salas de voz, directos y nombres de comunidades.

| N.º | Prohibido | Qué abarca |
|---|---|---|
| 1 | Abuso de menores | Cualquier contenido sexual, acercamiento o incitación |
| 2 | Amenazas de violencia | Amenazas a personas o grupos y llamadas a la violencia |
| 3 | Discurso de odio | Deshumanizar o excluir a la gente por ser quien es |
| 4 | Contenido íntimo sin consentimiento | Imágenes y grabaciones, reales o generadas |
| 5 | Terrorismo | Organizarlo, ensalzarlo o financiarlo |
| 6 | Trata y explotación | Organizarla, anunciarla o forzarla |

**Las sanciones** llegan sin aviso:
- se retira el contenido
- se cierra la cuenta
- se bloquean las cuentas nuevas de la misma persona
- se informa a las autoridades cuando corresponde

**Las medidas** están del lado de quien sufrió el daño:
- sus denuncias se revisan primero
- quien denuncia no se nombra
- las pruebas se guardan solo mientras hacen falta
- se muestran lugares que ofrecen ayuda

## Moderación con ayuda de la IA

**Principio:** Sobre las cuentas de las personas deciden personas. Los sistemas automáticos solo sugieren qué mirar primero.

**Modo de prueba:** La revisión automática funciona por ahora solo para medir; por sí misma no retira nada ni castiga a nadie.

**Base legal:** La revisión se apoya en el interés legítimo en la seguridad de las personas. Puedes oponerte a un resultado que se base únicamente en un análisis automático.`,

  privacy: `## Análisis automático de contenidos

Las imágenes y los enlaces que se suben a lugares públicos pueden analizarse para ver si coinciden con contenidos dañinos conocidos. El texto de los mensajes privados no se analiza.

Quien presta el análisis **nunca recibe** tu nombre, tu correo, tus conversaciones ni tu lista de amigos.

Si no hay coincidencia, no se guarda ningún resultado. Si la hay, la prueba se guarda hasta que terminen la revisión y cualquier recurso, 180 días como máximo, salvo que la ley exija más.`,
};
