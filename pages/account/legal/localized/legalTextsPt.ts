import type { LocalizedLegalTexts } from './localizedLegalTexts.ts';

export const legalTextsPt: LocalizedLegalTexts = {
  pledge: `## O nosso compromisso

A Corvela é feita por todos nós, e quem está aqui promete o seguinte.

1. **Respeito.** Trato as pessoas como se estivéssemos frente a frente.
2. **Segurança.** Não ameaço, não assusto nem persigo ninguém.
3. **Igualdade.** Não excluo ninguém pela origem, fé, género, orientação ou deficiência.
4. **Consentimento.** Quando alguém diz não, paro.
5. **Confiança.** O que me confiam fica comigo.
6. **Proteção das crianças.** Nunca me calo perante algo que faça mal a uma criança.
7. **Honestidade.** Não me faço passar por outra pessoa nem espalho o que sei ser falso.
8. **Reconhecimento.** Digo o nome das pessoas cujo trabalho partilho.
9. **Espaço para os outros.** Não abafo uma conversa e deixo os outros falar.
10. **Responsabilidade.** Quando erro, digo-o e corrijo.
11. **Solidariedade.** Reparo em quem precisa de ajuda e denuncio quando é preciso.`,

  guidelines: `## Tolerância zero

Estas proibições valem em todo o lado: em perfis, mensagens, salas de voz, transmissões e nomes de comunidades.

| N.º | Proibido | O que abrange |
|---|---|---|
| 1 | Abuso de crianças | Qualquer conteúdo sexual, aliciamento ou incentivo |
| 2 | Ameaças de violência | Ameaças a pessoas ou grupos e apelos à violência |
| 3 | Discurso de ódio | Desumanizar ou excluir pessoas por serem quem são |
| 4 | Conteúdo íntimo sem consentimento | Imagens e gravações, reais ou geradas |
| 5 | Terrorismo | Organizar, enaltecer ou financiar |
| 6 | Tráfico e exploração | Organizar, anunciar ou forçar |

**As sanções** chegam sem aviso:
- o conteúdo é removido
- a conta é encerrada
- as novas contas da mesma pessoa são bloqueadas
- as autoridades são informadas quando é caso disso

**As medidas** estão do lado de quem sofreu o dano:
- as suas denúncias são vistas primeiro
- quem denuncia não é identificado
- as provas guardam-se apenas enquanto são precisas
- são indicados sítios que oferecem ajuda

## Moderação com a ajuda de IA

**Princípio:** Sobre as contas das pessoas decidem pessoas. Os sistemas automáticos apenas sugerem o que ver primeiro.

**Modo de observação:** Por agora, a análise automática serve só para medir; por si, não remove nada nem castiga ninguém.

**Base legal:** A análise assenta no interesse legítimo na segurança das pessoas. Podes opor-te a um resultado que se baseie apenas numa análise automática.`,

  privacy: `## Análise automática de conteúdos

As imagens e ligações publicadas em locais abertos a todos podem ser analisadas para ver se correspondem a conteúdos nocivos conhecidos. O texto das mensagens privadas não é analisado.

Quem faz a análise **nunca recebe** o teu nome, o teu e-mail, as tuas conversas nem a tua lista de amigos.

Sem correspondência, nenhum resultado é guardado. Havendo uma, a prova é guardada até terminarem a análise e um eventual recurso, no máximo 180 dias, salvo se a lei exigir mais.`,
};
