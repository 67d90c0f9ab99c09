/*
 * Describes a survey as plain data: a title, an introduction and a list of questions. The `kind`
 * of a question tells which other fields it has: `options` for `single` and `multi`, `labels` for
 * the ends of a `scale`, and `longest` for a `text`. `as const` keeps the ids and kinds as literal
 * types, from which other types can be derived.
 */
import { say } from '../ground/words'

/**
 * The introduction says in both languages that there are four questions, so it must change
 * together with the list.
 */
export const SURVEY = {
  title: say('How is life in the city?', '在城里过得怎么样？'),
  intro: say(
    'Four short questions. Your answers help the people who look after it.',
    '四个小问题，你的回答会帮到照看这座城市的人。',
  ),
  questions: [
    {
      id: 'found',
      kind: 'single',
      required: true,
      title: say('How did you find us?', '你是怎么知道我们的？'),
      options: {
        friend: say('A friend told me', '朋友介绍'),
        video: say('A video', '看到视频'),
        search: say('I was looking for something like this', '正好在找这样的游戏'),
        other: say('Some other way', '其他'),
      },
    },
    {
      id: 'enjoys',
      kind: 'multi',
      required: true,
      most: 2,
      title: say('What do you come back for?', '什么让你想回来看看？'),
      options: {
        story: say('The story', '故事'),
        scene: say('Watching the scene', '看场景里的生活'),
        messages: say('Writing to my resident', '和角色发消息'),
        neighbours: say('The neighbours', '邻居们'),
      },
    },
    {
      id: 'care',
      kind: 'scale',
      required: true,
      title: say('How close do you feel to your resident?', '你和自己的角色有多亲近？'),
      labels: { 1: say('a stranger', '像陌生人'), 5: say('family', '像家人') },
    },
    {
      id: 'wish',
      kind: 'text',
      required: false,
      longest: 400,
      title: say('What should the city have next?', '城里接下来该有什么？'),
    },
  ],
} as const
