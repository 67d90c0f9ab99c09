export default {
  chrome: {
    player: {
      declutter: {
        start: 'Declutter',
        select_all: 'Select all',
        cancel: 'Cancel',
        submit: 'Send',
        selected: '{n}/{max} selected',
        hint_clothing:
          'Pick clothes to break down and send the list to {name}; nothing happens unless {name} agrees. Tailored pieces give back half their materials; plain ones give back nothing',
        hint_recipe:
          'Pick recipes to delete and send the list to {name}; nothing happens unless {name} agrees, and deleted recipes can never be cooked again. Each ingredient comes back at half the recipe amount, rounded down',
        sending: 'Your last request is still on its way',
        waiting: 'Still waiting for {name} to answer the last request',
        quota_used: "You're out of requests for today; they reset at 16:00 UTC",
        limit_reached: 'Up to {max} per request',
        sent: 'Sent to {name}; waiting for an answer',
        card_clothing:
          'Asked {name} to break down {n} piece of clothing | Asked {name} to break down {n} pieces of clothing',
        card_recipe: 'Asked {name} to delete {n} recipe | Asked {name} to delete {n} recipes',
        card_song: 'Ask {name} to remove {n} song | Ask {name} to remove {n} songs',
        hint_song:
          'Select songs for {name} to remove. Once accepted, they leave the collection and setlist and cannot be performed again. A performance already in progress continues.',
        card_drink: 'Asked {name} to delete {n} drink recipe | Asked {name} to delete {n} drink recipes',
        hint_drink:
          'Pick drink recipes to send to {name}. If accepted, they are deleted and permanently delisted. Half of each spirit is returned, rounded down; half the mixer cost is refunded in cash',
        cash_refund: '; mixer refund: {amount}',
        status_sending: 'On its way',
        status_waiting: 'Waiting for {name}',
        status_delivered: 'Delivered',
        accepted: 'Accepted; {removed} cleared',
        accepted_with_skipped: 'Accepted; {removed} cleared, {skipped} were already gone',
      },
    },
  },
}
