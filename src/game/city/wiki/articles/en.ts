/*
 * Holds the English wording of the almanac as plain data, one article per wiki entry id, with
 * nothing computed here. The paragraphs carry the explanation, the optional tip speaks to the
 * player, and the facts are label and value pairs that sum things up. Two articles, restaurant and
 * barbershop, contain the {wageSupport} placeholder, which has to be replaced before a reader sees
 * the text. The keys are what other code refers to: the recap suggestions, for one, pick health,
 * housing, work, campaigns and sms by id.
 */
import type { Articles } from '../wiki-entries'

/**
 * Checked with satisfies, so a missing or unknown id fails to compile. Structure must change
 * together with the Chinese file: the same articles in the same order, with equal numbers of
 * paragraphs and facts, and a tip in both or neither. Adding a fourth fact to food here alone
 * turns its shape from [3, false, 3, null] into [3, false, 4, null], and the test fails. Names
 * joined by › must match the interface to the letter, so relabelling a tab means editing the
 * articles that mention it. Names written without that sign need checking by hand.
 */
export default {
  spectator: {
    body: [
      'You made somebody up, gave them a face and a temper, and put them on the bus. From there on the life is theirs. They decide when to get up, what to have for lunch, whom to like and what to waste their money on, and there is no button anywhere that makes them do otherwise.',
      'What you have is something like a friendship. You can look in whenever you want, read what they were thinking, and write or call. They may take your advice, or argue, or say yes and then forget. Over time they come to have an opinion of you, too.',
      'So there is nothing to win, and no need to keep up with it all. Leave the window open, and see who they turn out to be.',
    ],
    facts: [
      ['Who decides', 'They do, every time'],
      ['What you can do', 'Watch, write, call, help out'],
      ['The goal', 'Whatever they make it'],
    ],
  },
  sms: {
    body: [
      'A text is the gentlest way in. It lands on their phone, and they read it when they have a moment, which may be after the shift or after the night. The answer is in their own words, and what you said stays with them.',
      "When it can't wait, mark the text as urgent, or call. Both pull them out of whatever can be paused. On the phone you take turns, until one of you hangs up.",
      'A sticky note is for the one thing you want them to keep in mind: it stays up for some days, where they keep seeing it. Urgent texts, calls and notes draw on your uses for the day, and so do a hug, a pat on the head and a suggested outfit.',
    ],
    you: 'Write as you would to a friend. "You looked tired yesterday" goes further than "go to bed". If something matters for longer than today, put it on a note.',
    facts: [
      ['Where', 'Interact, in the bar below'],
      ['A text', 'Read in their own time'],
      ['Urgent text or call', 'Interrupts what can be paused'],
      ['Sticky note', 'One line, up for some days'],
      ['Uses', 'Renewed every real day'],
    ],
  },
  gift: {
    body: [
      'You have a wallet of your own, apart from their purse. From it you can send money, order a meal to their door, or buy snacks and medicine that go straight into their bag.',
      'It works both ways: somebody who is doing well may send a little back. A transfer costs a fee in either direction, and the wallet shows it before you pay.',
      'A treat is still only an offer. The dinner arrives, but they choose when to eat it, and money once sent is theirs to spend on rent or on a ninth hat. If the line drops while you pay, try again without worry: the same payment is never taken twice.',
    ],
    you: 'Help where it hurts: medicine when they are ill, a meal at the end of a long shift. Send a few words along, so that they know what you meant by it.',
    facts: [
      ['Where', 'Interact › Wallet'],
      ['Transfers', 'Both ways, less a fee'],
      ['Treat', 'A meal, with a delivery fee'],
      ['Snacks', 'Straight into the bag'],
      ['Medicine', 'From the hospital, into the bag'],
      ['History', 'What you paid and received'],
    ],
  },
  time: {
    body: [
      'The city keeps its own clock, and it runs a good deal faster than yours. A whole day of breakfasts, shifts and evenings fits into one sitting. The top bar always shows the day, the hour and the weather over there.',
      'Everybody shares that clock. Shops open and close by it, rent falls due by it, and it does not stop because you have closed the window. Your character carries on for a good while without you, longer with a month card, and then goes offline; one who is never visited retires in the end. When you come back, Recap tells you what you missed.',
      'If you would rather not sit through something they are doing alone, press Speed up beside it in Story, and spend energy to have it over sooner. That hurries the one activity; the rest of the city takes its usual time.',
    ],
    facts: [
      ['The clock', 'One for the whole city'],
      ['Its pace', 'Faster than yours'],
      ['The week', 'Weekdays and a weekend'],
      ['After a break', 'Start with Recap'],
      ['Speed up', 'In Story, for energy'],
    ],
  },
  screens: {
    body: [
      'There are three ways to follow a life. Recap is for coming back: what happened, what it cost, who turned up. Story tells it line by line, with the thoughts left in. Live simply shows the place where they are, and is the one to leave open while you work. In a wide window it has no tab, since it is always in view.',
      'The bar below leads to what they are and have. Character is the person: body, skills, memories, friends. Assets is what they own and owe, Backpack what they carry, and Phone their very own, read over their shoulder. Interact is where you get a word in.',
      'The pin at the left of the top bar opens the map, which shows where everybody else has got to. The menu at the right brings you back to this almanac.',
    ],
    facts: [
      ['Recap', 'What you missed'],
      ['Story', 'Everything, in order'],
      ['Live', 'Where they are right now'],
      ['Character', 'Who they are'],
      ['Assets, Backpack', 'What they have'],
      ['Phone', 'What they read and write'],
    ],
  },
  work: {
    body: [
      'Jobs are posted in the Jobs app, with their hours, their pay and what they ask for. Your character reads them like anybody else, applies for what appeals, and is taken on if there is an opening and their skills will do.',
      'Then comes the hard part, which is turning up. Most pay depends on the hours actually worked and on how well they went, so a short night or a skipped shift shows in the next settlement. Steady good work leads up the ladder, from entry level to lead.',
      'Not all work has a shift. Couriers take orders, coaches sell lessons, and a farmer is paid by the harvest, if at all.',
    ],
    you: 'If they are out of work, look through the Jobs app and name one that would suit them. If they keep coming late, the cure is usually an earlier night.',
    facts: [
      ['Postings', 'The Jobs app on their phone'],
      ['Getting hired', 'An opening, and the skill for it'],
      ['Pay', 'By hours and performance'],
      ['Promotion', 'Enough days of good work'],
      ['The record', 'Character › Career'],
    ],
  },
  jobs: {
    body: [
      'Somebody has to run this city. The shops need cashiers, the restaurants need waiters, buyers and chefs for every hour of the day, and the hospital needs its doctors and pharmacists. Programmers and traders sit in the office park; reporters and police officers go wherever something has happened.',
      'Others work at their own pace: couriers, renovators, coaches, farmers and singers. And whenever a resident opens a shop, there may be new places to fill, for a chef, a bartender, a stylist or a furniture maker.',
      'Some of these take anybody who is willing. Others want a skill first, which can be practised at home or read up at the library.',
    ],
    facts: [
      ['Serving', 'Cashier, waiter, chef, buyer'],
      ['At a desk', 'Programmer, trader, reporter'],
      ['For the public', 'Doctor, pharmacist, police'],
      ['Own hours', 'Courier, coach, farmer, singer'],
      ['For a neighbour', "Staff in a resident's shop"],
    ],
  },
  restaurant: {
    body: [
      "A resident's restaurant sells only dishes of their own invention. So it begins at a stove, with something that no recipe says, and a second try, and a third. What works joins their original recipes, and can go onto the menu.",
      "After that it is a matter of people and onions. A chef cooks, a buyer keeps the pantry full, and a dish whose ingredients have run out can't be sold. Guests come in or order by delivery. {wageSupport}",
      'Each day ends in a report of what came in and what went out. A bad day is only a bad day, but a long run of them closes the doors.',
    ],
    facts: [
      ['The menu', 'Their own dishes only'],
      ['Staff', 'Chefs and a buyer'],
      ['Guests', 'At the table or by delivery'],
      ['Costs', 'Ingredients, wages, rent'],
      ['The books', 'Assets › Shops'],
    ],
  },
  bar: {
    body: [
      'A bar lives on its house drinks. The owner invents them at their own counter, and only those that come out well make it onto the menu. A bartender with a practised hand mixes a better glass.',
      'For everybody else it is a place to spend an evening, meet somebody and, on a good night, hear a singer. What a drink does to you is something one finds out by drinking it.',
      'It is possible to find out too much. Whoever gets drunk sleeps long the next morning, shift or no shift, and whoever throws a punch will be hearing from the police.',
    ],
    you: 'A text late in the evening, asking when work starts tomorrow, has saved many a morning.',
    facts: [
      ['The menu', 'Drinks invented at the counter'],
      ['The skill', 'Bartending'],
      ['One too many', 'A long sleep afterwards'],
      ['On stage', 'Skilled singers can book a show'],
    ],
  },
  singer: {
    body: [
      'Singing is something to do beside a job. It starts on a street corner, with whoever happens to be passing, and the only pay is what they choose to drop in the hat.',
      "Singers write their own songs, and the better the voice, the better these turn out. A song has to be on the setlist before it can be performed. People who like what they hear become fans, and a singer who has grown skilled can book an evening at a resident's bar.",
      'Once they have taken it up, a Singer app appears on their phone. Songs, setlist and fans all stay there, even if they stop for a while.',
    ],
    you: 'Read their songs under Assets › Collection, and tell them which one you liked. With Declutter you can suggest some to drop, but the last word is theirs.',
    facts: [
      ['Income', 'Tips from the audience'],
      ['Practice', 'Busking in the street'],
      ['Shows', "In residents' bars, once skilled"],
    ],
  },
  gym: {
    body: [
      'Anybody can do push-ups at home or run round the lake, and it all counts towards fitness. The gym is for those who want machines, company and a reason to keep going. One pays by the visit or takes out a membership.',
      "A coach helps. Lessons are bought ahead and used up one at a time, each when it has been completed, so a coach's living depends on students who come back.",
      'A resident can also open a gym of their own. There is little to buy and a lot of rent to pay, which makes it a business of regulars.',
    ],
    facts: [
      ['Trains', 'Fitness'],
      ['Getting in', 'By the visit, or as a member'],
      ['Lessons', 'Bought ahead from a coach'],
      ['It takes', 'Energy, and an appetite'],
      ['Owning one', 'Lives on its members'],
    ],
  },
  tailoring: {
    body: [
      'Clothes can be bought, but the interesting ones are made. It takes materials, a sewing machine in a tailoring studio and some patience. Every finished piece teaches a little, and a better tailor has better odds of sewing in a perk, which works for as long as the garment is worn.',
      'What is worn gets dirty and, in the end, wears out. What is no longer wanted can be sold at a stall, or broken down for some of its materials, if it was tailored. You can suggest that with Declutter, in the Backpack.',
      'The owner of a studio need not sew at all. They keep the machines, and others pay to sit at them.',
    ],
    facts: [
      ['Where', "At a studio's sewing machine"],
      ['Made from', 'Cotton and dye'],
      ['The skill', 'Tailoring'],
      ['Perks', 'Work only while worn'],
      ['Upkeep', 'Laundry, now and then'],
      ['A studio earns', 'By letting its machines'],
    ],
  },
  barbershop: {
    body: [
      'A salon does more than hair. Skin tone, eyes and accessories can all be restyled in one sitting. Each part that really changes takes time and is charged for; whatever stays as it was is free. The bill is paid at the end, and the new look walks out into the street with them.',
      'Salons are run by residents, who hire stylists and keep the takings. When every chair is taken, there is a queue. {wageSupport}',
      'The catalog above shows everything that a stylist can do.',
    ],
    you: 'Found a look you like in the catalog? Describe it in a text. Whether they dare is another matter.',
    facts: [
      ['Can change', 'Hair, skin tone, eyes, accessories'],
      ['You pay for', 'Each part that changed'],
    ],
  },
  workshop: {
    body: [
      'Much of what comes off a field is not yet anything one would want. A workshop sees to that: wheat goes in and flour comes out, beans become oil. Anybody may bring their own materials and use a machine, for a fee on each batch, which is how the owner earns.',
      'A furniture workshop is a different trade. It keeps wood in stock, employs makers, and builds to order. A piece is ordered in the Shopping app, made, and delivered to the door, where it still has to be put up.',
      'Both are slow, steady businesses, and the kitchens and living rooms of the city depend on them.',
    ],
    facts: [
      ['Goes in', 'Crops, or wood'],
      ['Comes out', 'Ingredients, or furniture'],
      ['Machines', 'A fee for each batch'],
      ['Furniture', 'Made to order, then delivered'],
    ],
  },
  grocery: {
    body: [
      "A resident's grocery buys goods, puts them on its shelves and waits. The stock is paid for out of the owner's own purse, and buying stops before that runs too low.",
      "Prices follow the town's, and the owner only chooses a stance: a bit cheaper, at market price, or a bit pricier. Cheap shelves empty faster; dear ones earn more on each egg, if anybody buys it.",
      'A grocery may also buy from its neighbours, at a share of the market price. For a farmer with too many potatoes that is often the quickest way to be rid of them.',
    ],
    you: 'Recap › Town market shows what is scarce and who sells what. If you spot a gap on the shelves, mention it.',
    facts: [
      ['Stock', "Paid from the owner's purse"],
      ['Prices', 'A stance on the market price'],
      ['Buyback', 'If the owner offers it'],
      ['Compare', 'Recap › Town market'],
    ],
  },
  farm: {
    body: [
      'A farmer has fields, pens and no wage. They till, sow and water on a schedule of their own, and what they earn is what the harvest fetches. Soil dries out, pests arrive, and a crop that nobody looks after dies.',
      'Experience does not make anything grow faster. It makes them see more: how far along a plant is, whether it is thirsty, what is eating it.',
      'The pens hold chickens, pigs or cattle, which give eggs and meat and want feeding every day. Animals that go hungry for days on end starve.',
    ],
    facts: [
      ['Income', 'Whatever the harvest sells for'],
      ['The skill', 'Shows more, grows no faster'],
      ['Fields and pens', 'Assets › My Farm'],
    ],
  },
  fishing: {
    body: [
      'All it takes is a rod, some bait and the beach. Nobody needs to be hired for it, and every cast teaches something. With practice the fish bite sooner, fewer get away, and the rare ones begin to turn up.',
      'Most of the catch can be cooked or sold. Some of it is a boot. Everything is written into the fishing log, where the first of each kind is remembered.',
      'Now and then the whole city turns out for a contest, in which catches score by their value and the best baskets win a prize.',
    ],
    facts: [
      ['Where', 'The beach'],
      ['Bait', 'Dough, worms, shrimp'],
      ['Skill brings', 'Quicker bites, rarer fish'],
      ['Fishing Log', 'Assets › Collection'],
      ['Contests', 'News › Events'],
    ],
  },
  stocks: {
    body: [
      'The Stocks app lists a handful of companies, from the steady to the frankly excitable. Your character can buy and sell shares with their own money, and the app shows what each holding cost and what it would fetch today.',
      'A gain is only a number until the shares are sold, and so is a loss. Neither pays the rent.',
      'Those who work as traders also run an account for their firm. That money is not theirs, and is shown apart from their own.',
    ],
    facts: [
      ['Where', 'The Stocks app'],
      ['Kinds', 'Blue chip, growth, cyclical, speculative'],
      ['Their portfolio', 'Assets › Money'],
      ['Who trades', 'They do; you only watch'],
    ],
  },
  pets: {
    body: [
      'Stray cats live in the parks and by the beach. One does not catch them. One sits nearby, on several occasions, until the cat has made up its mind. A knack for taming makes them easier both to find and to convince.',
      'A cat that has agreed gets a name tag and moves in. It wanders about the flat, where you can watch it live, and expects a bowl with something in it. Assets › My Home shows how full the cat is, and how full the bowl.',
      'Those who lack the patience can buy a cat from a more patient neighbour.',
    ],
    facts: [
      ['Strays', 'In the parks, at the beach'],
      ['The skill', 'Taming'],
      ['A cat needs', 'A home and a filled bowl'],
    ],
  },
  housing: {
    body: [
      'Most people start in a rented room or flat. The Homes app lists what is vacant, to rent or to buy. A home that is bought may be a bare shell at first, and needs renovators before anybody can move in.',
      'Rent keeps falling due, and so does dust. A place that is never cleaned gets pests; one with a few good pieces of furniture gains warmth, and is better to rest in. Appliances take over some of the chores.',
      "Whoever can't pay ends up on a friend's sofa or in the street, where nobody sleeps well.",
    ],
    you: 'Here is one thing you may do with your own hands: open Assets › My Home and press Arrange to move the furniture they have put up. And if the rent is in danger, a transfer comes in time more often than advice.',
    facts: [
      ['Listings', 'The Homes app'],
      ['Ways to live', 'Rent, buy, or stay over'],
      ['Tidiness', 'Drops every day'],
      ['Furniture', 'Adds warmth'],
      ['Appliances', 'Bought, then installed'],
    ],
  },
  food: {
    body: [
      'Hunger comes round several times a day, and there are three answers to it. Cooking is the cheapest and makes a better cook. Eating out costs more and comes with company. The Food app delivers, for when the sofa has won.',
      'A good cook knows more recipes and more often turns out something fine, or even superior. Snacks from the shop fill a gap, but nobody should live on them.',
      'Hard work and exercise burn a meal faster. Somebody who goes hungry for long has little energy for anything else.',
    ],
    you: 'If they are hungry and broke, order them a meal: Interact › Wallet › Treat. It is hard to refuse a bowl that is already at the door.',
    facts: [
      ['Three ways', 'Cook, eat out, order in'],
      ['How full they are', 'Character › Basics'],
      ['Quality', 'Standard, fine, superior'],
    ],
  },
  dish_effects: {
    body: [
      'Some dishes leave more behind than a full stomach. For a while afterwards one tires more slowly, learns faster, shakes off a cold, or has uncommon luck with a fishing rod.',
      'A recipe only says which effects are possible. Which of them a serving really has is settled when it is cooked: on its card the bright tags are in it, and the dim ones might have been.',
      'Effects run out, and meanwhile add up with those of clothes and mood. Character Attributes lists each one that is at work, and where it comes from.',
    ],
    you: 'Before a big day, open Wallet › Treat, filter the menu by effect and send the right lunch. Fishing luck is wasted on a day at the office.',
    facts: [
      ['Found in', 'Dishes, and some drinks'],
      ['Bright tag', 'In this serving'],
      ['Dim tag', 'Possible for the recipe'],
      ['Lasts', 'A limited time'],
      ['At work now', 'Character Attributes'],
    ],
  },
  money: {
    body: [
      'Money comes in as wages, tips, takings and the occasional prize. It goes out as rent, food and things that seemed a good idea. Nothing slips through unseen: Assets lists what has lately come and gone, and Story shows the receipts.',
      "When it runs short there is the bank, which lends up to a limit and wants interest. A bill that can't be paid does not go away either. It becomes a debt, and so does a loan that is not paid back in time.",
      "Some people save by nature and some simply can't. You chose which, when you made them.",
    ],
    you: 'Look at where it goes before you send more. A transfer mends a bad week; a word about the card draws may mend the month.',
    facts: [
      ['In the purse', 'Shown in the top bar'],
      ['Recent activity', 'Assets › Money'],
      ['Loans', 'The Bank app, with interest'],
      ['Unpaid bills', 'Turn into debt'],
    ],
  },
  health: {
    body: [
      'There is no health bar. There is a body, which wants washing, moving and some fresh air, and which keeps count of the days that it has gone without.',
      'Now and then somebody falls ill. At first they only know where it hurts; a doctor can say what it is, and medicine helps it along. A serious case means a stay in hospital.',
      'Scrapes and bruises come from fights. They heal by themselves, faster with rest, and the clinic will see to them too, but until then everything is more tiring.',
    ],
    you: 'When they are unwell, tell them to see a doctor, since they may well try to work through it. You can also buy something under Wallet › Medicine, straight into their bag.',
    facts: [
      ['Daily care', 'A bath, exercise, fresh air'],
      ['Illness', 'A doctor, medicine, rest'],
      ['Injuries', 'Heal faster with sleep'],
    ],
  },
  stamina: {
    body: [
      'Being awake uses energy, and working or training uses more. A rest gives some of it back, but only sleep really refills it, and how well depends on where: a warm, tidy home beats a bench.',
      'Somebody who is worn out works badly and wants nothing but bed. Somebody who is hurt tires sooner and recovers more slowly.',
      'Exercise costs energy today and builds fitness for good. Character Attributes shows what an hour costs them just now, and what is helping. This energy is their own, by the way, and has nothing to do with the kind you spend on speeding things up.',
    ],
    facts: [
      ['Used by', 'Work, training, being awake'],
      ['Restored by', 'Sleep, and a little by rest'],
      ['Better sleep', 'In a comfortable home'],
      ['Training', 'Builds fitness'],
      ['The details', 'Character Attributes'],
    ],
  },
  inner_life: {
    body: [
      'The temper, the hobby and the ways with people and money that you chose are where they start from. Everything after that is experience. Mood rises and falls with the day, and colours what comes next.',
      'Each night they look back and keep what mattered: a quarrel, a good meal, something you said. These memories are what they go by later, so two who began alike soon are not.',
      'Some of them are about you. Under Character › Memory you can read what they remember and what they make of you. The tab beside it, Changes, tells what has lately become of them.',
    ],
    you: 'Say the important things more than once, and kindly. Then give it a night: they sort out what to keep when the day is over.',
    facts: [
      ['Personality', 'Chosen by you, at the start'],
      ['Mood', 'Follows the day'],
      ['Memories', 'Written each night'],
      ['About you', 'They remember that too'],
    ],
  },
  gacha: {
    body: [
      'The Gacha app sells cards, sight unseen. They come in sets, of cats, dogs, birds and so on, and in each set a few are common and one is hardly ever seen.',
      'Your character draws with their own money, one at a time or by the handful. Doubles are unavoidable, and are what neighbours are for: a spare can be given away, swapped or sold.',
      'A complete set earns a title, which is of no use whatever and much admired.',
    ],
    facts: [
      ['Where', 'Phone › Gacha'],
      ['Rarities', 'Common, rare, epic, legendary'],
      ['The album', 'Assets › Collection'],
      ['A full set', 'Earns a title'],
    ],
  },
  marketplace: {
    body: [
      'One does not need a shop to sell something. Anybody can set up a stall and put out what they have to spare: vegetables, a dish, a coat they sewed, the third copy of a card.',
      'The owner chooses whether to be a bit cheaper than the town or a bit dearer, and passers-by choose whether to care. The market takes a fee on what is sold.',
      'Recap › Town market lists the stalls and groceries, what is on their shelves, and how prices have moved.',
    ],
    facts: [
      ['Who can sell', 'Anybody with something spare'],
      ['Prices', "Around the town's own"],
      ['Their listings', 'Assets › Shops'],
      ['All stalls', 'Recap › Town market'],
    ],
  },
  combat: {
    body: [
      'Two people who both feel like it can spar. It is good exercise and a way of getting to know somebody, and it ends with both on their feet and, mostly, on better terms.',
      'How hard one hits and how much one can take comes from fitness, and from whatever effects are at work just then. A bout is played out blow by blow, and is worth watching live.',
      "A fight that the other did not agree to is another thing. It leaves bruises, a grudge and a note in the police's book.",
    ],
    facts: [
      ['Sparring', 'Only if both agree'],
      ['Strength comes from', 'Fitness and effects'],
      ['Their figures', 'Character Attributes'],
      ['A real fight', 'Injuries, and the police'],
    ],
  },
  martial: {
    body: [
      'Every so often the city finds out who is best. Residents sign up on their phones, a bracket is drawn, and the bouts are fought in the open, round by round, until one is left.',
      'The Tournament app shows who has entered, who meets whom and how each bout ended. Reports come into Story as they happen, and anybody may go and stand in the crowd.',
      "Those who get far carry a title from then on. Those who don't have until the next one to go to the gym.",
    ],
    facts: [
      ['Signing up', 'They do it, by phone'],
      ['Format', 'Knock-out rounds'],
      ['Where', 'On the commercial street'],
      ['The bracket', 'Phone › Tournament'],
      ['To be won', 'Titles'],
    ],
  },
  library: {
    body: [
      "The library is quiet and open to all, and has a book on nearly everything. An afternoon there is a way to learn a skill without first being hired to use it, which is just what somebody needs who can't get hired without it.",
      'Reading is slower than doing, and it is still tiring. With a computer at home one can also study from the bedroom.',
      'Skills go from apprentice through skilled and expert to master. Not everybody goes for the learning, of course. Some only like the chairs.',
    ],
    you: 'If the job they want asks for a skill they lack, point them to the library. It helps to say what it is for.',
    facts: [
      ['Where', 'Downtown'],
      ['Good for', 'Getting a skill started'],
      ['It takes', 'Time and some energy'],
      ['At home', 'With a computer'],
      ['The levels', 'Apprentice up to master'],
      ['Their progress', 'Character › Skill EXP'],
    ],
  },
  leisure: {
    body: [
      'A walk in the park, a swim, a few shots at the basket, an ice cream, an evening of television. None of it earns anything, and a life without it soon goes grey.',
      'What they enjoy depends on who they are: time spent on a hobby does more for the mood than anything else. It is also how people meet, since most friendships begin with two people having nothing to do in the same place.',
    ],
    facts: [
      ['Good for', 'Mood, and meeting people'],
      ['Best of all', 'Their own hobby'],
    ],
  },
  contact: {
    body: [
      'Residents talk when they meet, and whoever stands near may hear. When they are apart they text, call, and write in the group chats of their flat and their neighbourhood.',
      "Moments is where they tell everybody at once: a few lines, perhaps a photo, and the neighbours' comments underneath.",
      "Whatever is written you can read on your character's phone, and your reading marks nothing as read. If somebody writes what you would rather not see, you can report it, or block them. They won't be told.",
    ],
    facts: [
      ['In person', 'In Story and Live'],
      ['Texts and groups', 'Phone › Messages'],
      ['Posts', 'Phone › Moments'],
      ['Unwelcome words', 'Report, or block the author'],
    ],
  },
  bonds: {
    body: [
      "Everybody starts as a stranger. A few talks make an acquaintance, and enough time together makes a friend. Nobody can be told to like somebody; it happens or it doesn't.",
      'Some ties are put into words. Close friends, partners and spouses become so because one asked and the other said yes. Such a question waits under Phone › Requests until your character has made up their mind.',
      'People who are often together form circles. The map of them, under Character › Bonds, shows who is at the heart of each and where your character fits in.',
    ],
    facts: [
      ['With time', 'Stranger, acquaintance, friend'],
      ['By asking', 'Close friend, partner, spouse'],
      ['Who answers', 'Your character, not you'],
      ['The circles', 'Character › Bonds'],
    ],
  },
  exchange: {
    body: [
      'Things change hands all day. A neighbour brings soup, two collectors swap doubles, somebody sells the lamp they never liked. Both have to agree, and Story shows what went each way.',
      'Money can be lent, too. A loan between neighbours is written down with the day it falls due, and stays in the Debt Details of both until it is paid back. People remember who was generous, and they remember for longer who was late.',
    ],
    facts: [
      ['Between residents', 'Gifts, swaps, sales, loans'],
      ['It takes', 'A yes from both'],
      ['Who owes whom', 'Assets › Money'],
    ],
  },
  crime: {
    body: [
      'It is a friendly city, on the whole. But there is theft, now and then a robbery, and the occasional offer that is too good to be true. There are also evenings at the bar that end badly.',
      'The police are residents like any other, with shifts and sore feet. They look into what has happened and detain whoever did it, and a sentence is served in the city prison, day by day.',
      'Life outside does not wait meanwhile. Whoever comes out has some catching up to do.',
    ],
    you: 'If they have been wronged, they will want to talk about it. If they were the one, be patient: in prison the phone is confiscated, and they will be glad of a kind word when they are out.',
    facts: [
      ['Offences', 'Theft, robbery, fraud'],
      ['Brawling', 'Goes on record'],
      ['The police', 'Residents on duty'],
      ['A sentence', 'Served in days'],
      ['Days to go', 'Character › Basics'],
    ],
  },
  campaigns: {
    body: [
      'Some things happen to everybody at once. There are contests at the beach, the tournament, hours when cards are cheaper and days when delivery is free.',
      'Each is announced to the whole city when it begins, and your character hears of it like everybody else. Whether they go is up to them; some would not miss it, and some have laundry.',
      'The News app has the calendar under Events, with what is on now and what comes next. During the fishing contest the scoreboard is there as well.',
    ],
    facts: [
      ['The calendar', 'News › Events'],
      ['Announcements', 'Appear in Story'],
      ['Contests', 'Fishing, the tournament'],
      ['Offers', 'On cards and delivery'],
      ['When', 'Each has its days and hours'],
      ['Taking part', 'Their own choice'],
    ],
  },
  news: {
    body: [
      "The City Daily is written by residents who work as reporters, about things that really happened here. If your character opens a shop, wins a bout or is led away by the police, you may well read about it there, with somebody else's opinion attached.",
      'Bulletins are shorter, and come from the city itself: what is new, what has changed, what everybody ought to know. Both are in the News app, and old issues stay there to be leafed through.',
    ],
    facts: [
      ['The Daily', 'By residents, about residents'],
      ['Bulletins', 'From the city, to everybody'],
    ],
  },
} satisfies Articles
