import type { Gesture } from '@/app/api/player'
import type { BubbleEmote } from '@/game/sprites/animations/bubbles-and-cart'
import { say, type Pair } from '../../ground/words'

interface Reaction {
  label: Pair
  emote: BubbleEmote
  seen: Pair // the story entry about the resident's reaction
  replies: Pair[]
}

export const GESTURES: Record<Gesture, Reaction> = {
  pat_head: {
    label: say('Head pat', '摸摸头'),
    emote: 'shy',
    seen: say('{name} ducks, then leans into it.', '{name}先是一缩，又悄悄凑了回来。'),
    replies: [
      say('Mind the hair. ...All right, once more.', '小心发型。……好吧，再来一下。'),
      say("I'm not a cat. I do see the appeal, though.", '我又不是猫。不过确实挺舒服。'),
    ],
  },
  hug: {
    label: say('Hug', '抱一抱'),
    emote: 'heart',
    seen: say('{name} stands still for a moment, eyes shut.', '{name}闭上眼，安安静静站了一会儿。'),
    replies: [
      say("I didn't know I needed that.", '原来我正缺这一下。'),
      say('You give good hugs, for somebody so far away.', '隔这么远，你还抱得挺暖和。'),
    ],
  },
  kiss: {
    label: say('Kiss', '亲一下'),
    emote: 'heart',
    seen: say('{name} goes pink to the ears.', '{name}一直红到了耳朵根。'),
    replies: [
      say('Oh! I forgot what I was doing.', '呀！我刚才要干什么来着。'),
      say("If anybody asks, it's the weather.", '有人问起来，就说是天气热。'),
    ],
  },
  flick_forehead: {
    label: say('Forehead flick', '弹脑门'),
    emote: 'angry',
    seen: say('{name} saw it coming, and dodges.', '{name}早有防备，一偏头躲开了。'),
    replies: [
      say('Missed. I keep my thoughts in there, you know.', '没弹着。里面装着我的想法呢。'),
      say("No. I'm writing this down.", '不行。这笔账我记下了。'),
    ],
  },
  pinch_cheek: {
    label: say('Cheek pinch', '捏捏脸'),
    emote: 'exclaim_yellow',
    seen: say('{name} puts up with it, with dignity.', '{name}很有尊严地忍了。'),
    replies: [
      say('Yesh, I have been eating well.', '系啊，我最近吃得不错。'),
      say("Now do the other one, or I'll be lopsided.", '另一边也捏一下，不然不对称。'),
    ],
  },
}

export const ON_OUTFITS = {
  accepted: say('Changed! You have an eye for this.', '换好啦！你眼光真不错。'),
  declined: say('Not that one today. Ask me after wash day.', '这件今天就算了，等洗过再说。'),
  already_wearing: say('Great minds. I have it on.', '想到一块儿了，正穿着呢。'),
}

export const ON_NOTES = {
  thought: say('“{note}” I will keep it in mind.', '“{note}”我记着呢。'),
  up: say("Found your note. It's where I'll see it.", '看到你的便利贴了，贴在一抬头就能看见的地方。'),
  down: say('The note is gone. I know it by heart anyway.', '便利贴不见了，不过我早背下来了。'),
}

export const HELLOS = [
  say("Hello? Oh, it's you! I'm {doing}.", '喂？呀，是你！我{doing}。'),
  say("You're calling! I'm {where}. What is it?", '你居然打电话来了！我在{where}，怎么啦？'),
]

export const TAKING_LEAVE = /\b(bye|goodbye|good night)\b|再见|拜拜|晚安/i

export const SEE_YOU = say('Bye! It was good to hear you.', '拜拜！听到你的声音真好。')

export const GOODBYE = say('I have to go now. Call again, will you?', '我得挂啦，下次再打来好不好？')

export const FIRST_WORDS = say(
  "I've arrived! The key fits and the cat approves. Write to me any time.",
  '我到啦！钥匙能开门，猫也很满意。想说什么，随时给我发消息。',
)
